// Scrolls the picture without end.
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform vec2 theTextureSize;
uniform vec2 moveSpeedVec;
uniform float m_loopTime1;
uniform float m_loopTime2;
void main()
{
    vec2 way = vec2(-moveSpeedVec.x * m_loopTime1, moveSpeedVec.y * m_loopTime2) / theTextureSize;
    gl_FragColor = texture2D(u_texture, fract(v_texCoord + way));
}
