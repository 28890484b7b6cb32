// Vertex stage of full-screen passes: one triangle that covers the target, with uv from 0 to 1. With a software driver it also
// hands the uniforms on to the fragment stage, see FlatUniforms.

#define FULLSCREEN

VARYING vec2 uv;

#ifdef VERTEX

layout(location = 0) in vec3 position;

void main()
{
    uv = position.xy * 0.5 + 0.5;
    gl_Position = vec4(position.xy, 0.0, 1.0);
}

#else

out vec4 result;

#endif
