// For passes over a finished picture: one triangle that covers it, and uv from 0 to 1.

LINK vec2 uv;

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
