// The programs that draw the scene. Each text is put behind a head that names its kind (see
// SceneRenderer.cpp).
#pragma once

namespace engine::shaders {

/// What all programs of one camera share.
inline constexpr const char* kShared = R"(
layout(std140) uniform View {
    mat4 toClip;
    mat4 toShadow;
    vec4 eye;
    vec4 axisRight, axisUp, axisForward;  // to the picture's edges, for the sky; w: 1 / reach of the shadows
    vec4 sunWay;      // from the ground to the sun
    vec4 sunColor;
    vec4 ambientHigh, ambientLow;
    vec4 fogColor;    // w: 1 with perspective
    vec4 fogRange;    // start, 1 / length, side of a shadow texel
    vec4 skyTop, skyBottom;
    vec4 ink;         // half the outlines' width, to the picture's edges
    vec4 through;     // the outline of who is hidden
    vec4 lens;        // from a pixel to how far it lies off the picture's middle: scale, offset
    vec4 lampPlace[8];  // w: 1 / range
    vec4 lampColor[8];
};
// Light adds up in linear colours; a square is close enough to the display's own curve.
vec3 Linear(vec3 c) { return c * c; }
// (LightOf() of SceneRenderer.cpp is the way back.) Rich colours and deep shades; what is brighter than white bends towards it and is not cut off.
vec3 Shown(vec3 c) {
    c = min(sqrt(max(c, 0.0)), 1.115);
    c += (c - dot(c, vec3(0.3, 0.6, 0.1))) * 0.14;
    return c * (0.552 + c * (1.3835 - 0.975 * c));
}
// Colours are multiplied by their alpha. What is added up covers a little, or it would be white in daylight.
vec4 Added(vec3 c) { return vec4(c, 0.45 * max(c.r, max(c.g, c.b))); }
float Fog(float far) { return clamp((far - fogRange.x) * fogRange.y, 0.0, 1.0); }

#ifdef LAMPS  // shapes
// What takes no light.
vec4 Plain(vec4 base, float fog) {
#if defined(GLOW) || defined(GHOST)
    return Added(sqrt(base.rgb) * base.a * (1.0 - fog));  // fog only dims it
#else
    // Lamps and windows keep their full brightness.
    return vec4(sqrt(min(mix(base.rgb, fogColor.rgb, fog), 1.0)) * base.a, base.a);
#endif
}
// Light adds up, so what the sun brings is kept apart until it is known whether a shadow falls there.
float Sunny(vec3 n) {
    float slope = dot(n, sunWay.xyz);
    // Between a hard cartoon step and a plain falloff.
    return smoothstep(-0.05, 0.45, slope) * 0.55 + max(slope, 0.0) * 0.45;
}
vec3 Air(vec3 n) { return mix(ambientLow.rgb, ambientHigh.rgb, n.y * 0.5 + 0.5); }
vec3 Lamps(vec3 at, vec3 n) {
    vec3 light = vec3(0.0);
    for (int i = 0; i < LAMPS; i++) {
        vec3 way = lampPlace[i].xyz - at;
        float near = max(1.0 - dot(way, way) * lampPlace[i].w * lampPlace[i].w, 0.0);
        light += lampColor[i].rgb * (near * near * (0.35 + 0.65 * max(dot(n, normalize(way)), 0.0)));
    }
    return light;
}
vec3 InMap(vec3 at, vec3 n) {
    return (toShadow * vec4(at + n * fogRange.z * 1.2, 1.0)).xyz * 0.5 + 0.5;
}
float ShadeAt(float far) { return clamp(5.0 - 5.0 * far * axisForward.w, 0.0, 1.0); }
struct Shine { vec3 shaded, sunny; float spot; };  // `sunny` comes on top where the sun reaches
Shine ShineOf(vec3 base, vec4 glow, vec3 at, vec3 n, vec3 toEye) {
    float facing = max(dot(n, toEye), 0.0), edge = 1.0 - facing, rim = edge * edge * edge;
    float spot = pow(max(dot(n, normalize(sunWay.xyz + toEye)), 0.0), 6.0 + glow.a * 90.0) * glow.a;
    // Who stands against the sun is lit from where one looks, a little: no face lies in the dark.
    vec3 front = sunColor.rgb * (0.3 * facing * max(-dot(toEye, sunWay.xyz), 0.0));
    vec3 shaded = base * (Air(n) + front + Lamps(at, n)) + sunColor.rgb * (spot * 0.25) +
                  ambientHigh.rgb * (rim * (0.35 + 0.35 * n.y) * (0.25 + base)) + glow.rgb;
    vec3 sunny = sunColor.rgb * (base + spot) + ambientHigh.rgb * (rim * 0.3 * (0.25 + base));
    return Shine(shaded, sunny * Sunny(n), spot);
}
#endif
)";

// The instance's matrix comes as three rows, with the place in their w. Dividing the normal by the
// squared column lengths before turning it gives the inverse scale: stretched 2 times along x, it
// is divided by 4, then doubled, so half is left; 1e-8 keeps a flattened axis from dividing by
// zero. With CORNERS, `loss` is taken after Shown(), so the pixel only has to subtract it to reach
// the shaded colour. With GROUND, farOff is built from depth, not distance, and stays unclamped,
// because only then is it linear across a large triangle; kShapePixel clamps it.
inline constexpr const char* kShapeVertex = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 part;
layout(location = 3) in vec4 row0;
layout(location = 4) in vec4 row1;
layout(location = 5) in vec4 row2;
layout(location = 6) in vec4 color;
layout(location = 7) in vec4 glow;   // w: shine
layout(location = 8) in vec4 partOf; // scale and offset of the texture
out vec3 atWorld;
out vec3 normalWorld;
flat out vec4 baseColor;
flat out vec4 glowColor;
#ifdef TEXTURED
out vec2 atPart;
#endif
#ifdef CORNERS  // the light is worked out here: far fewer corners than pixels
#ifdef PLAIN
out vec4 shown;
#else
out vec3 lit, loss, atShadow;  // loss: what a shadow takes away
#endif
#endif
#ifdef GROUND  // level, so that this needs no pixel either
flat out vec3 air, sunny;
out vec3 inShadow;
out vec2 farOff;  // how deep in fog, how much shadows count
flat out vec4 lensHere;  // the same everywhere; where the processor draws, a pixel that asks the block for it
flat out vec3 fogHere;   // pays more than for a texture
#endif
void main() {
    vec4 p = vec4(place, 1.0);
    atWorld = vec3(dot(row0, p), dot(row1, p), dot(row2, p));
    // Normals need the inverse of the scale.
    vec3 size = vec3(row0.x * row0.x + row1.x * row1.x + row2.x * row2.x,
                     row0.y * row0.y + row1.y * row1.y + row2.y * row2.y,
                     row0.z * row0.z + row1.z * row1.z + row2.z * row2.z);
    vec3 n = normal / max(size, 1e-8);
    normalWorld = vec3(dot(row0.xyz, n), dot(row1.xyz, n), dot(row2.xyz, n));
    baseColor = vec4(Linear(color.rgb), color.a);
    glowColor = vec4(Linear(glow.rgb), glow.a);
#ifdef TEXTURED
    atPart = part * partOf.xy + partOf.zw;
#endif
#ifdef CORNERS
    vec3 toEye = eye.xyz - atWorld;
    float far = length(toEye), fog = Fog(far);
#ifdef PLAIN
    shown = Plain(baseColor + vec4(glowColor.rgb, 0.0), fog);
#else
    n = normalize(normalWorld);
    Shine shine = ShineOf(baseColor.rgb, glowColor, atWorld, n, mix(-axisForward.xyz, toEye / far, fogColor.w));
    vec3 shaded = mix(shine.shaded, fogColor.rgb, fog);
    lit = Shown(shaded + shine.sunny * (1.0 - fog));
#ifdef SHADOWS
    loss = (lit - Shown(shaded)) * ShadeAt(far);
    atShadow = InMap(atWorld, n);
#endif
#endif
#endif
    gl_Position = toClip * vec4(atWorld, 1.0);
#ifdef GROUND
    n = normalize(normalWorld);
    air = Air(n);
    lensHere = lens;
    fogHere = fogColor.rgb;
    sunny = sunColor.rgb * Sunny(n);
#ifndef SHADOWS
    air += sunny;
#endif
    inShadow = InMap(atWorld, n);
    float depth = dot(atWorld - eye.xyz, axisForward.xyz);
    farOff = vec2((depth - fogRange.x) * fogRange.y, 5.0 - 5.0 * depth * axisForward.w);
#endif
}
)";

/// Outlines of figures: the back of each shape, a little larger. For somebody who is hidden, THROUGH says how
/// many times as much.
inline constexpr const char* kInkVertex = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 3) in vec4 row0;
layout(location = 4) in vec4 row1;
layout(location = 5) in vec4 row2;
layout(location = 6) in vec4 color;
flat out vec3 dark;
void main() {
    vec4 p = vec4(place, 1.0);
    vec3 at = vec3(dot(row0, p), dot(row1, p), dot(row2, p)), centre = vec3(row0.w, row1.w, row2.w);
    vec3 size = vec3(row0.x * row0.x + row1.x * row1.x + row2.x * row2.x,
                     row0.y * row0.y + row1.y * row1.y + row2.y * row2.y,
                     row0.z * row0.z + row1.z * row1.z + row2.z * row2.z);
    vec3 n = normal / max(size, 1e-8);
    n = normalize(vec3(dot(row0.xyz, n), dot(row1.xyz, n), dot(row2.xyz, n)));
    // Also away from the middle, or it would gape at hard edges.
    vec3 away = normalize(n + 0.9 * normalize(at - centre + n * 1e-4));
    gl_Position = toClip * vec4(at, 1.0);
    vec4 there = toClip * vec4(at + away * 0.02, 1.0);
    vec2 way = (there.xy / there.w - gl_Position.xy / gl_Position.w) / ink.xy;
#ifdef THROUGH
    gl_Position.xy += normalize(way + 1e-9) * ink.xy * (THROUGH * gl_Position.w);
    // A little nearer than it is, so that neither grass nor a neighbour's elbow hides it.
    vec4 nearer = toClip * vec4(at + normalize(eye.xyz - at) * 1.5, 1.0);
    gl_Position.z = nearer.z / nearer.w * gl_Position.w;
#else
    gl_Position.xy += normalize(way + 1e-9) * ink.xy * gl_Position.w;
#endif
    dark = sqrt(mix(color.rgb * color.rgb * 0.10 + vec3(0.004, 0.003, 0.010), fogColor.rgb, Fog(length(eye.xyz - at))));
}
)";
inline constexpr const char* kInkPixel = R"(
flat in vec3 dark;
out vec4 result;
void main() { result = vec4(dark, 1.0); }
)";

// One colour for whoever is hidden, from the View block: no light, no fog and nothing of the
// figure's own colour. The rgb is multiplied by the alpha here, as in the other programs, so
// `through` has to be given unmultiplied: (0.8, 0.4, 0.2) with an alpha of 0.5 becomes (0.4, 0.2,
// 0.1, 0.5), and an alpha of 0 makes all four channels 0. kInkVertex writes `dark` with THROUGH as
// well; a vertex output that the pixel stage doesn't declare is simply dropped, so the two still
// link.
inline constexpr const char* kThroughPixel = R"(
out vec4 result;
void main() { result = vec4(through.rgb, 1.0) * through.a; }
)";

// The first that fits decides: PLAIN, CORNERS, GROUND, else light per pixel. PLAIN needs CORNERS
// too, as kShapeVertex writes `shown` only with both. On GROUND the glow is no light: its rgb is
// the pattern's second colour and, with SLABS, its w is a slab's side and must not be 0; at 1 the
// 8 slabs span 8 units, at 2 they span 16. Shadows fade over the last fifth of their reach: with
// 50, ShadeAt() is 1 at 40, 0.5 at 45, 0 at 50. GLASS and GHOST read `edge`, so neither compiles
// with UNLIT or GLOW.
inline constexpr const char* kShapePixel = R"(
in vec3 atWorld;
in vec3 normalWorld;
flat in vec4 baseColor;
flat in vec4 glowColor;
#ifdef TEXTURED
in vec2 atPart;
uniform sampler2D picture;
#endif
#ifdef PLAIN
in vec4 shown;
#elif defined(CORNERS)
in vec3 lit, loss, atShadow;
#endif
#ifdef SHADOWS
uniform sampler2DShadow shadowMap;
float Sunlit(vec3 at) {  // the map's edge is empty, so what lies outside is lit
#ifdef FINE
    const float d = 0.75 / SHADOW_SIDE;
    return (texture(shadowMap, at + vec3(-d, -d * 0.4, 0)) + texture(shadowMap, at + vec3(d * 0.4, -d, 0)) +
            texture(shadowMap, at + vec3(d, d * 0.4, 0)) + texture(shadowMap, at + vec3(-d * 0.4, d, 0))) * 0.25;
#else
    return texture(shadowMap, at);
#endif
}
#endif
#ifdef GROUND
flat in vec3 air, sunny;
in vec3 inShadow;
in vec2 farOff;
flat in vec4 lensHere;
flat in vec3 fogHere;
uniform sampler2D pattern;
#endif
out vec4 result;

#ifdef PLAIN
void main() { result = shown; }
#elif defined(CORNERS)
void main() {
    vec3 c = lit;
#ifdef SHADOWS
    c -= loss * (1.0 - Sunlit(atShadow));
#endif
    result = vec4(c, 1.0) * baseColor.a;
}
#elif defined(GROUND)
void main() {
#ifdef SLABS
    vec2 slab = texture(pattern, atWorld.xz * (0.125 / glowColor.a)).ba;
    // Far joints would only flicker.
    slab.y = mix(0.49, slab.y, min(gl_FragCoord.w * 10.0 * glowColor.a, 1.0));
    vec3 base = mix(baseColor.rgb, glowColor.rgb, slab.x) * ((1.76 + 0.48 * slab.x) * slab.y);
#else
    // Turned, so that the pattern's own grid doesn't show.
    vec2 spots = texture(pattern, mat2(0.8, 0.6, -0.6, 0.8) * atWorld.xz * 0.0275).rg;
    vec3 base = mix(baseColor.rgb, glowColor.rgb, spots.x) * (2.0 * spots.y);
#endif
#ifdef TEXTURED
    base *= Linear(texture(picture, atPart).rgb);
#endif
    // It darkens and cools towards the picture's edges, which leads the eye to the middle.
    vec2 aside = gl_FragCoord.xy * lensHere.xy + lensHere.zw;
    base *= 1.0 - min(dot(aside, aside), 0.2) * vec3(2.7, 2.5, 1.9);
    vec3 light = air;
#if LAMPS > 0
    light += Lamps(atWorld, normalize(normalWorld));
#endif
#ifdef SHADOWS
    light += sunny * mix(1.0, Sunlit(inShadow), clamp(farOff.y, 0.0, 1.0));
#endif
    result = vec4(Shown(mix(base * light, fogHere, clamp(farOff.x, 0.0, 1.0))), 1.0) * baseColor.a;
}
#else
void main() {
    vec4 base = baseColor;
#ifdef TEXTURED
    vec4 texel = texture(picture, atPart);
    base *= vec4(Linear(texel.rgb), texel.a);
#endif
    vec3 toEye = eye.xyz - atWorld;
    float far = length(toEye);
    toEye = mix(-axisForward.xyz, toEye / far, fogColor.w);
    float fog = Fog(far);

#if defined(UNLIT) || defined(GLOW)
    vec3 c = base.rgb + glowColor.rgb;
#else
    vec3 n = normalize(normalWorld);
    float edge = 1.0 - max(dot(n, toEye), 0.0);
    float sun = 1.0;
#ifdef SHADOWS
    float shade = ShadeAt(far);
    if (shade * Sunny(n) > 0.0) sun = mix(1.0, Sunlit(InMap(atWorld, n)), shade);
#endif
    Shine shine = ShineOf(base.rgb, glowColor, atWorld, n, toEye);
    vec3 c = shine.shaded + shine.sunny * sun;
#endif

#ifdef GLASS
    base.a = clamp(base.a * (0.45 + edge * edge * 1.1) + shine.spot, 0.0, 1.0);
#endif
#ifdef GHOST
    base.a *= edge * edge * 1.3;
    c = (base.rgb + glowColor.rgb);
#endif
#if defined(GLOW) || defined(GHOST) || defined(UNLIT)
    result = Plain(vec4(c, base.a), fog);
#else
    c = Shown(mix(c, fogColor.rgb, fog));
    result = vec4(c * base.a, base.a);
#endif
}
#endif
)";

// The rows sit at the same locations as in kShapeVertex, and the place is worked out the same way,
// so a shadow fits its shape. What lies between the sun and the near plane is pressed onto that
// plane instead of being cut off, and still throws its shadow: with w = 1, a z of -1.3 becomes -1.
// InMap() reads through the same toShadow but never divides by w, so that matrix must keep w at 1.
// No offset against self-shadowing is added here; InMap() moves the place looked up 1.2 shadow
// texels along the normal instead.
inline constexpr const char* kShadowVertex = R"(
layout(location = 0) in vec3 place;
layout(location = 3) in vec4 row0;
layout(location = 4) in vec4 row1;
layout(location = 5) in vec4 row2;
void main() {
    vec4 p = vec4(place, 1.0);
    gl_Position = toShadow * vec4(dot(row0, p), dot(row1, p), dot(row2, p), 1.0);
    gl_Position.z = max(gl_Position.z, -gl_Position.w);
}
)";
// The pixel stage has nothing to do: the depth is written without it, and depth is what Sunlit()
// compares against through its sampler2DShadow. No colour output is declared, so a colour buffer
// attached during this pass would get undefined values. Nothing is discarded either, and
// kShadowVertex hands on neither colour nor texture place, so whatever is drawn with this pair
// throws the shadow of its full shape, even where its picture or its alpha would let one see
// through.
inline constexpr const char* kShadowPixel = "void main() {}\n";

/// Particles, trails, lines, sprites, soft spots.
inline constexpr const char* kFlatVertex = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 part;
layout(location = 2) in vec4 color;
layout(location = 3) in uint form;
out vec2 atPart;
out vec4 tint;
flat out uint kind;
void main() {
    atPart = part;
    kind = form;
    float fog = Fog(length(eye.xyz - place));
    if ((form & 8u) != 0u) tint = Added(color.rgb * color.a * (1.0 - fog));
    else tint = vec4(mix(color.rgb, sqrt(fogColor.rgb), fog) * color.a, color.a);
    gl_Position = toClip * vec4(place, 1.0);
}
)";
/// Those with a picture are drawn apart: where the processor draws, no pixel can leave a part of this out.
inline constexpr const char* kPicturePixel = R"(
in vec2 atPart;
in vec4 tint;
uniform sampler2D picture;
out vec4 result;
void main() {
    vec4 texel = texture(picture, atPart);
    result = vec4(texel.rgb * texel.a, texel.a) * tint;
}
)";
inline constexpr const char* kFlatPixel = R"(
in vec2 atPart;
in vec4 tint;
flat in uint kind;
out vec4 result;
void main() {
    uint form = kind & 7u;
    float a = 1.0;
    vec2 at = atPart * 2.0 - 1.0;
    float d = dot(at, at);
    if (form == 1u) { a = max(1.0 - d, 0.0); a *= a; }
    else if (form == 2u) {
        a = 1.0 - smoothstep(0.75, 1.0, d);
        if ((kind & 8u) == 0u) { result = vec4(tint.rgb * (0.78 + 0.34 * (at.y - 0.35 * at.x) * 0.8 + 0.1 * (1.0 - d)), tint.a) * a; return; }
    }
    else if (form == 3u) a = smoothstep(0.45, 0.8, d) * (1.0 - smoothstep(0.8, 1.0, d));
    else if (form == 4u) { vec2 q = abs(at); a = max(1.0 - d, 0.0) * clamp(0.06 / (q.x * q.y * 4.0 + 0.05), 0.0, 1.0); }
    else if (form == 5u) { float side = abs(at.y); a = 1.0 - side * side; }
    else if (form == 6u) { float outer = atPart.y; a = outer * outer * (1.0 - smoothstep(0.93, 1.0, outer)); }
    result = tint * a;
}
)";

// Draws without a vertex buffer: the numbers 0, 1 and 2 give the corners (-1, -1), (3, -1) and
// (-1, 3), one triangle that covers the whole picture with no seam across it, so the call must ask
// for exactly three vertices. Over what is visible `at` runs from -1 to 1, which the pixel
// programs that read `at` turn into texture places with * 0.5 + 0.5. As z equals w, the depth is
// the farthest there is; against a buffer cleared to 1, a depth test has to let equal values pass
// or nothing appears.
inline constexpr const char* kSkyVertex = R"(
out vec2 at;
void main() {
    at = vec2((gl_VertexID & 1) * 4 - 1, (gl_VertexID & 2) * 2 - 1);
    gl_Position = vec4(at, 1.0, 1.0);
}
)";
// The axes reach to the picture's edges, so adding them by `at` gives each pixel's way into the
// world. Without perspective all ways are the same, so the height in the picture stands in for the
// slope, and fogColor.w = 0 takes the sun out. The sky is pure fog colour up to -0.02 and free of
// it from 0.16, which lets distant fogged ground run into it. Three squarings make the eighth
// power: the disc starts about 3.5 degrees from the sun's middle and is full within about 2.6. The
// mixing is in linear light, so Shown() comes last.
inline constexpr const char* kSkyPixel = R"(
in vec2 at;
out vec4 result;
void main() {
    vec3 way = normalize(axisForward.xyz + axisRight.xyz * at.x + axisUp.xyz * at.y);
    float up = fogColor.w > 0.5 ? way.y : at.y * 0.5 + 0.5;
    vec3 c = mix(skyBottom.rgb, skyTop.rgb, sqrt(clamp(up * 1.4, 0.0, 1.0)));
    c = mix(c, fogColor.rgb, 1.0 - smoothstep(-0.02, 0.16, up));
    float sun = max(dot(way, sunWay.xyz), 0.0) * fogColor.w;
    sun *= sun; sun *= sun; sun *= sun;
    c += sunColor.rgb * (sun * 0.12 + smoothstep(0.985, 0.992, sun));
    result = vec4(Shown(c), 1.0);
}
)";

/// The ground's pattern, made once. Its edges meet. r: soft patches, g: strokes of a brush (tufts, pebbles,
/// drifts), b: the tone of each of 8 x 8 slabs, a: their joints and edges; g and a are factors, 0.5 being 1.
inline constexpr const char* kPatternPixel = R"(
in vec2 at;
out vec4 result;
float Dots(vec2 p) { p = fract(p * vec2(0.1031, 0.1030)); p += dot(p, p.yx + 33.33); return fract((p.x + p.y) * p.x * 17.0); }
float Patches(vec2 p, float cells) {
    vec2 i = floor(p), f = p - i, j = mod(i + 1.0, cells);
    f = f * f * (3.0 - 2.0 * f);
    return mix(mix(Dots(i), Dots(vec2(j.x, i.y)), f.x), mix(Dots(vec2(i.x, j.y)), Dots(j), f.x), f.y);
}
void main() {
    vec2 part = at * 0.5 + 0.5;
    float patches = Patches(part * 8.0, 8.0) * 0.72 + Patches(part.yx * 40.0, 40.0) * 0.28;

    vec2 grid = floor(part * 20.0);
    float chance = Dots(grid * 3.0);
    vec2 off = part * 20.0 - grid - 0.5 - (vec2(Dots(grid + 7.0), Dots(grid + 19.0)) - 0.5) * 0.6;
    off = mat2(0.8, -0.6, 0.6, 0.8) * off;
    float dab = smoothstep(0.10, 0.05, length(off * vec2(0.55, 1.6))) * step(0.45, chance);

    // Every second row is laid half a slab aside.
    vec2 slab = part * 8.0;
    slab.x = mod(slab.x + 0.5 * floor(slab.y), 8.0);
    vec2 side = fract(slab) - 0.5;
    float joint = 0.5 - max(abs(side.x), abs(side.y));
    float edges = 1.0 - 0.45 * (1.0 - smoothstep(0.010, 0.025, joint));
    // The edges that the sun looks at are bright.
    edges *= 1.0 + 0.30 * smoothstep(0.425, 0.455, max(side.y, -side.x)) - 0.12 * smoothstep(0.425, 0.455, max(-side.y, side.x));
    float tone = Dots(floor(slab) * 7.0) * 0.5 + Patches(part * 5.0, 5.0) * 0.5;
    result = vec4(smoothstep(0.36, 0.64, patches), 0.5 + 0.5 * dab * (chance > 0.72 ? 0.34 : -0.24), tone, 0.5 * edges);
}
)";

// Copies pixel for pixel, without filter or scaling. gl_FragCoord lies in the middle of a pixel
// and the cast cuts off the half: at x = 100.5 with left = 40, texel 60 is read. Only x is
// shifted, so the picture's lowest row has to land on row 0 of the target. A fetch outside the
// picture is undefined, so the area drawn must not be larger than the picture. `fade` scales the
// alpha as well, as colours that are multiplied by it need: (0.8, 0.4, 0, 1) at 0.5 becomes (0.4,
// 0.2, 0, 0.5).
inline constexpr const char* kCopyPixel = R"(
uniform sampler2D picture;
uniform float fade;
uniform int left;
out vec4 result;
void main() { result = texelFetch(picture, ivec2(gl_FragCoord.xy) - ivec2(left, 0), 0) * fade; }
)";

/// Softens the steps along edges, where the picture was drawn without samples.
inline constexpr const char* kSoftenPixel = R"(
uniform sampler2D picture;
out vec4 result;
float Grey(vec3 c) { return c.g * 0.7 + c.r * 0.3; }
void main() {
    ivec2 p = ivec2(gl_FragCoord.xy), last = textureSize(picture, 0) - 1;
    vec3 c = texelFetch(picture, p, 0).rgb;
    float m = Grey(c);
    float l = Grey(texelFetch(picture, max(p - ivec2(1, 0), ivec2(0)), 0).rgb), r = Grey(texelFetch(picture, min(p + ivec2(1, 0), last), 0).rgb);
    float u = Grey(texelFetch(picture, min(p + ivec2(0, 1), last), 0).rgb), d = Grey(texelFetch(picture, max(p - ivec2(0, 1), ivec2(0)), 0).rgb);
    float range = max(max(max(l, r), max(u, d)), m) - min(min(min(l, r), min(u, d)), m);
    vec2 way = vec2(d - u, r - l);  // along the edge
    way = way / max(max(abs(way.x), abs(way.y)), 0.01) * clamp((range - 0.04) * 12.0, 0.0, 1.0) / vec2(textureSize(picture, 0));
    vec2 part = gl_FragCoord.xy / vec2(textureSize(picture, 0));
    result = vec4(mix(c, 0.5 * (texture(picture, part + way * 0.7).rgb + texture(picture, part - way * 0.7).rgb), min(range * 8.0, 0.75)), 1.0);
}
)";
/// What shines in a picture that is four times as large: bright colours, and of the white only the brightest.
inline constexpr const char* kBrightPixel = R"(
in vec2 at;
uniform sampler2D picture;
out vec4 result;
void main() {
    vec2 texel = 1.0 / vec2(textureSize(picture, 0)), part = at * 0.5 + 0.5;
    vec3 sum = vec3(0.0);
    for (int i = 0; i < 16; i++) {
        vec3 c = texture(picture, part + (vec2(i % 4, i / 4) - 1.5) * 1.6 * texel).rgb;
        float most = max(c.r, max(c.g, c.b)), least = min(c.r, min(c.g, c.b));
        sum += c * (smoothstep(0.84, 1.0, most) * clamp((most - least) * 2.5 - 0.7, 0.0, 1.0));
    }
    result = vec4(sum / 16.0, 1.0);
}
)";
/// The halo, as quads between the middles of its texels: colours that corners hand on cost the processor a
/// third of what a texture does. Four corners each; those without a halo get no size. What nobody would see
/// is taken off everywhere, so that no edge is left where it ends.
inline constexpr const char* kHaloVertex = R"(
uniform sampler2D picture;
noperspective out vec3 light;
void main() {
    ivec2 size = textureSize(picture, 0);
    int quad = gl_VertexID / 4, corner = gl_VertexID % 4;
    ivec2 low = ivec2(quad % (size.x + 1), quad / (size.x + 1)) - 1, high = min(low + 1, size - 1);
    ivec2 from = max(low, ivec2(0));
    vec3 a = texelFetch(picture, from, 0).rgb, b = texelFetch(picture, ivec2(high.x, from.y), 0).rgb;
    vec3 c = texelFetch(picture, ivec2(from.x, high.y), 0).rgb, d = texelFetch(picture, high, 0).rgb;
    vec3 most = max(max(a, b), max(c, d));
    const float faint = 0.02;
    light = max((corner < 2 ? corner == 0 ? a : b : corner == 2 ? c : d) - faint, 0.0) * 0.6;
    if (max(most.r, max(most.g, most.b)) > faint) low += ivec2(corner % 2, corner / 2);
    gl_Position = vec4(clamp((vec2(low) + 0.5) / vec2(size), 0.0, 1.0) * 2.0 - 1.0, 0.0, 1.0);
}
)";
// No texture is read here: kHaloVertex has fetched the four texels, taken off the faint part and
// scaled the rest, and the card blends between the corners. A corner of 0.12 arrives as (0.12 -
// 0.02) * 0.6 = 0.06, one of 0.02 or less as 0, and halfway along the side between them it is
// 0.03. The alpha of 0 means that the halo covers nothing: where blending takes the source whole
// and dims what lies beneath by 1 - alpha, 0.06 over 0.5 gives 0.56. An alpha of 1 would replace
// the picture with the halo.
inline constexpr const char* kHaloPixel = R"(
noperspective in vec3 light;
out vec4 result;
void main() { result = vec4(light, 0.0); }
)";

/// From a picture of a quarter of the size.
inline constexpr const char* kBlurPixel = R"(
in vec2 at;
uniform sampler2D picture;
uniform float strength;
out vec4 result;
void main() {
    vec2 texel = 1.0 / vec2(textureSize(picture, 0)), part = at * 0.5 + 0.5;
    vec3 sum = texture(picture, part).rgb * 2.0;
    for (int i = 0; i < 8; i++) {
        float turn = float(i) * 0.7854;
        sum += texture(picture, part + vec2(cos(turn), sin(turn)) * texel * (i % 2 == 0 ? 1.4 : 2.6)).rgb;
    }
    result = vec4(sum * 0.1, 1.0) * strength;
}
)";

}  // namespace engine::shaders
