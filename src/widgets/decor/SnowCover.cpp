#include "decor/SnowCover.h"

using namespace engine;

void SnowCover::layOn(Sprite& ground)
{
    // The pictures of the ground are opaque, so the colour needn't be divided by alpha. Dark places, such as trees,
    // remain visible under the snow.
    static auto* program = new Ref<ShaderProgram>(make<ShaderProgram>(ShaderProgram::defaultVertexSource(), R"(
varying lowp vec4 v_fragmentColor;
varying mediump vec2 v_texCoord;
uniform sampler2D u_texture;
void main()
{
    vec4 texel = texture2D(u_texture, v_texCoord);
    float green = clamp((texel.g - max(texel.r, texel.b)) * 7.0, 0.0, 1.0);
    float light = dot(texel.rgb, vec3(0.299, 0.587, 0.114));
    vec3 snow = vec3(0.52, 0.61, 0.72) + light * vec3(0.62, 0.53, 0.42);
    float depth = green * (0.5 + 0.45 * smoothstep(0.25, 0.55, light));
    gl_FragColor = vec4(mix(texel.rgb, snow, depth), texel.a) * v_fragmentColor;
}
)"));
    ground.setShaderProgram(*program);
}
