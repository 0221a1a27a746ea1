#pragma header
uniform float time;

void main() {
    vec2 fromMiddle = openfl_TextureCoordv - 0.5;
    float wave = sin(length(fromMiddle) * 40.0 - time * 6.0) * 0.01;
    gl_FragColor = flixel_texture2D(bitmap, openfl_TextureCoordv + fromMiddle * wave * 4.0);
}
