// Soft clouds of light that drift over the picture.
struct Cloud {
    vec2 center;
    vec2 coor_center;
    float run_time;
    float current_radius;
};
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform vec2 theTextureSize;
uniform int cloudNum;
uniform Cloud theCloudDataList[12];
void main()
{
    vec2 place = vec2(v_texCoord.x, 1.0 - v_texCoord.y) * theTextureSize;
    float cover = 0.0;
    for (int i = 0; i < 12; ++i) {
        if (i >= cloudNum)
            break;
        float distance = length(place - theCloudDataList[i].center) / max(theCloudDataList[i].current_radius, 1.0);
        float appears = min(theCloudDataList[i].run_time, 1.0);
        cover += appears * smoothstep(1.0, 0.0, distance);
    }
    vec4 texel = texture2D(u_texture, v_texCoord);
    gl_FragColor = v_fragmentColor * mix(texel, vec4(texel.a), min(cover, 1.0) * 0.6);
}
