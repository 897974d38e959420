/*
 * Builds shader programs and feeds them their values. Build compiles both stages from one text and
 * links them; the constructor then lists the uniforms that begin with an underscore, gives each
 * texture its own unit, and ties the engine's samplers and uniform blocks to fixed places. Apply
 * runs before a draw with this program in use, looks up each listed uniform and sends plain
 * numbers only when they differ from the last ones sent. DefaultTextures supplies what is bound
 * where no fitting texture is set.
 */
using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>A linked shader program with the locations of its uniforms.</summary>
sealed class ShaderProgram
{
    /// <summary>The first texture unit for a material's own textures; the engine's lie below.</summary>
    const int FirstUnit = 8;

    /// <summary>
    /// StandIn is set for samplers only, and Apply tells textures from numbers by it. Unit has a
    /// meaning only together with it.
    /// </summary>
    readonly record struct Uniform(int Id, int Location, UniformType Type, int Unit, Texture? StandIn);

    readonly Uniform[] uniforms;
    /// <summary>
    /// Runs parallel to uniforms: the number last sent to each. It holds because a program keeps
    /// its uniform values between uses, so nothing else may set these uniforms.
    /// </summary>
    readonly Vector4[] last;
    readonly Shader shader;

    public readonly uint Name;

    /// <summary>Whether the shader reads the present picture, to replace it.</summary>
    public readonly bool ReadsSource;
    /// <summary>
    /// A location is -1 when the linked program does not use the uniform; OpenGL ignores a value
    /// set there.
    /// </summary>
    public readonly int World, Clip, Lights, LightCount, Receives;

    ShaderProgram(GL gl, Shader shader, uint name)
    {
        this.shader = shader;
        Name = name;
        var found = new List<Uniform>();
        var unit = FirstUnit;
        // Uniform values go to the program in use, so this must precede the sampler assignments
        // below.
        gl.UseProgram(name);
        gl.GetProgram(name, ProgramPropertyARB.ActiveUniforms, out var count);
        for (uint i = 0; i < count; i++)
        {
            var text = gl.GetActiveUniform(name, i, out _, out UniformType type);
            var location = gl.GetUniformLocation(name, text);
            // Members of uniform blocks have no location, and names without an underscore belong
            // to the engine, so both stay out of Apply.
            if (location < 0 || text[0] != '_') continue;
            var texture = type is UniformType.Sampler2D or UniformType.SamplerCube;
            found.Add(new Uniform(((Property)text).Id, location, type, texture ? unit : 0, texture ? DefaultTextures.For(text, type) : null));
            // Units are given out once, in the order found: the first texture gets 8, the next 9.
            // Afterwards Apply only has to bind textures to them.
            if (texture) gl.Uniform1(location, unit++);
        }
        uniforms = [.. found];
        last = new Vector4[uniforms.Length];
        // NaN equals nothing, not even itself, so the first Apply sends every number, zeros
        // included.
        Array.Fill(last, new Vector4(float.NaN));
        World = gl.GetUniformLocation(name, "world");
        Clip = gl.GetUniformLocation(name, "clip");
        Lights = gl.GetUniformLocation(name, "lights");
        LightCount = gl.GetUniformLocation(name, "lightCount");
        Receives = gl.GetUniformLocation(name, "receives");
        // These units must match those to which the engine binds its textures; the noise texture,
        // for one, binds itself to unit 7. All lie below FirstUnit.
        Sampler("sunShadow", 0);
        Sampler("groundShade", 1);
        Sampler("lightShadow", 2);
        Sampler("sceneDepth", 3);
        Sampler("source", 4);
        Sampler("second", 5);
        Sampler("third", 6);
        Sampler("cells", 7);
        ReadsSource = gl.GetUniformLocation(name, "source") >= 0;
        // GLSL 3.30 cannot state a block's binding in the source, so it is set here after linking.
        Block("Camera", 0);
        Block("Light", 1);
        Block("Bones", 2);

        void Sampler(string text, int at)
        {
            if (gl.GetUniformLocation(name, text) is >= 0 and var location) gl.Uniform1(location, at);
        }

        void Block(string text, uint at)
        {
            var index = gl.GetUniformBlockIndex(name, text);
            // The largest uint is OpenGL's answer for a block that the program does not have.
            if (index != uint.MaxValue) gl.UniformBlockBinding(name, index, at);
        }
    }

    /// <summary>Compiles and links a program. Every line in the driver's log is reported; null when there are errors.</summary>
    public static ShaderProgram? Build(Shader shader, string defines, string text)
    {
        if (Gpu.Gl is not { } gl) return null;
        ShaderWarmup.ProgramsCompiled++;
        var program = Gpu.Make(GpuKind.Program);
        // The fragment stage is not compiled when the vertex stage fails, so only the first
        // failing stage is reported.
        var fine = Compile(ShaderType.VertexShader, "VERTEX") && Compile(ShaderType.FragmentShader, "FRAGMENT");
        if (fine)
        {
            gl.LinkProgram(program);
            gl.GetProgram(program, ProgramPropertyARB.LinkStatus, out var linked);
            fine = linked != 0;
            // Reported before the result is judged, so a driver's warnings reach the log even when
            // linking succeeds.
            Report(gl.GetProgramInfoLog(program));
        }
        if (fine) return new ShaderProgram(gl, shader, program);
        Gpu.Free(GpuKind.Program, program);
        return null;

        bool Compile(ShaderType type, string stage)
        {
            var part = gl.CreateShader(type);
            // The version must come first, and the stage's define selects its half of the shared
            // text. The #line directive restarts the count, so that the driver's messages give
            // lines of the text with its parts inserted, not shifted by the defines.
            gl.ShaderSource(part, $"#version 330 core\n#define {stage}\n{defines}#line 1\n{text}");
            gl.CompileShader(part);
            gl.GetShader(part, ShaderParameterName.CompileStatus, out var compiled);
            Report(gl.GetShaderInfoLog(part));
            gl.AttachShader(program, part);
            // OpenGL only marks an attached shader for deletion; it lives on until the program
            // lets go of it.
            gl.DeleteShader(part);
            return compiled != 0;
        }

        void Report(string log)
        {
            if (!string.IsNullOrWhiteSpace(log)) Log.Error($"The shader \"{shader.Name}\": {log.Trim()}");
        }
    }

    /// <summary>
    /// Sets the uniforms for a draw call. The first of these that has a value wins: slot, renderer, material, global values, the
    /// shader's defaults.
    /// </summary>
    public void Apply(GL gl, PropertyBlock? slot, PropertyBlock? renderer, PropertyBlock? material)
    {
        for (var i = 0; i < uniforms.Length; i++)
        {
            ref readonly var uniform = ref uniforms[i];
            if (uniform.Type == UniformType.FloatMat4)
            {
                // Matrices come from the three blocks alone, without global values or defaults,
                // and are passed on at each call without a comparison with last.
                var matrix = slot?.FindMatrix(uniform.Id) ?? renderer?.FindMatrix(uniform.Id) ?? material?.FindMatrix(uniform.Id);
                DrawState.SetMatrix(gl, uniform.Location, matrix ?? Matrix4x4.Identity);
                continue;
            }
            PropertyValue value;
            if (!((slot is not null && slot.TryGet(uniform.Id, out value)) || (renderer is not null && renderer.TryGet(uniform.Id, out value))
                || (material is not null && material.TryGet(uniform.Id, out value)) || GlobalValues.Set.TryGet(uniform.Id, out value)
                || shader.TryGetDefault(uniform.Id, out value))) value = default;
            if (uniform.StandIn is not null)
            {
                var texture = value.Texture;
                // A flat texture cannot replace a cube map, nor the other way round.
                var fits = texture != null && texture is CubeTexture == uniform.StandIn is CubeTexture;
                (fits ? texture! : uniform.StandIn).Bind(gl, uniform.Unit);
                continue;
            }
            // Number, not Given, because it holds colours converted for lighting.
            var number = value.Number;
            if (number == last[i]) continue;
            last[i] = number;
            switch (uniform.Type)
            {
                case UniformType.Float: gl.Uniform1(uniform.Location, number.X); break;
                case UniformType.FloatVec2: gl.Uniform2(uniform.Location, number.X, number.Y); break;
                case UniformType.FloatVec3: gl.Uniform3(uniform.Location, number.X, number.Y, number.Z); break;
                // The fraction is cut off: 2.7 arrives as 2.
                case UniformType.Int: gl.Uniform1(uniform.Location, (int)number.X); break;
                default: gl.Uniform4(uniform.Location, number.X, number.Y, number.Z, number.W); break;
            }
        }
    }
}

/// <summary>The default textures where a material has none.</summary>
static class DefaultTextures
{
    /// <summary>
    /// Made at first need and shared by all programs. The name tests run in order and heed case:
    /// "_DetailNormalMap" gets the flat normal, not black, since "Normal" is tested before
    /// "Detail". The cube's 24 bytes are six faces of one pixel with four bytes each.
    /// </summary>
    static Texture? white, black, flat, around;

    /// <summary>The default texture of a property, by the use that its name suggests.</summary>
    public static Texture For(string property, UniformType type) =>
        type == UniformType.SamplerCube ? around ??= new CubeTexture(1, [.. Enumerable.Repeat((byte)160, 24)])
        : property.Contains("Normal") || property.Contains("Bump") ? flat ??= One(128, 128, 255)
        : property.Contains("Emission") || property.Contains("Detail") ? black ??= One(0, 0, 0)
        : white ??= One(255, 255, 255);

    static Texture One(byte r, byte g, byte b) => new(1, 1, [r, g, b, 255]);

    /// <summary>
    /// Only lets go of the references; the next call to For makes new textures.
    /// </summary>
    internal static void Reset() => white = black = flat = around = null;
}
