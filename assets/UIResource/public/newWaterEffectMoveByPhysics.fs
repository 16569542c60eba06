// The picture sways like something seen through waves of the period theT.
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform vec2 theTextureSize;
uniform float theT;
uniform float m_loopTime1;
void main()
{
    float phase = 6.2831853 * m_loopTime1 / theT;
    vec2 place = v_texCoord * theTextureSize;
    vec2 sway = vec2(sin(place.y * 0.05 + phase), cos(place.x * 0.05 + phase)) * 3.0;
    gl_FragColor = v_fragmentColor * texture2D(u_texture, v_texCoord + sway / theTextureSize);
}
