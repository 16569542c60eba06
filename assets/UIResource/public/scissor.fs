// Cuts the picture along the line y = k x + a, in points from the lower left, and keeps the side of the sign.
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform vec2 theTextureSize;
uniform float k;
uniform float a;
uniform float theSign;
void main()
{
    vec2 place = vec2(v_texCoord.x, 1.0 - v_texCoord.y) * theTextureSize;
    float side = (place.y - k * place.x - a) * theSign;
    gl_FragColor = v_fragmentColor * texture2D(u_texture, v_texCoord) * clamp(side + 0.5, 0.0, 1.0);
}
