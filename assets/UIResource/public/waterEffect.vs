// Rings of waves move the picture out and in; its edges stay.
struct Ripple {
    vec2 center;
    vec2 coor_center;
    float run_time;
    float current_radius;
    float radius;
    float life_span;
    float strength;
    float extend_speed;
    float waveInterval;
};
attribute vec4 a_position;
attribute vec2 a_texCoord;
uniform mat4 u_matrix;
uniform mediump vec2 theTextureSize; // as in the fragment shaders
uniform int ripple_num;
uniform Ripple ripples[8];
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
void main()
{
    vec2 way = vec2(0.0);
    for (int i = 0; i < 8; ++i) {
        if (i >= ripple_num)
            break;
        vec2 out_ = a_position.xy - ripples[i].center;
        float distance = max(length(out_), 1.0);
        float ring = (distance - ripples[i].current_radius) / max(ripples[i].radius, 1.0);
        way += out_ / distance * ripples[i].strength * cos(ring * 3.1415) * exp(-ring * ring);
    }
    gl_Position = u_matrix * vec4(a_position.xy, 0.0, 1.0);
    v_fragmentColor = vec4(1.0);
    v_texCoord = a_texCoord + vec2(-way.x, way.y) / theTextureSize;
}
