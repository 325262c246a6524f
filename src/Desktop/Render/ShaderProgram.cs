using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Lumora.Desktop.Machine;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render;

/// <summary>
/// A vertex and a fragment shader from assets/table/shaders. A line <c>#include "name"</c> inserts that file.
/// Textures are named picture0, picture1… after the unit they are bound to.
/// </summary>
sealed unsafe class ShaderProgram(string vertexFile, string fragmentFile) : IGpuResource
{
    const int Units = 4,
        LongestLog = 2000;
    readonly Dictionary<string, int> places = [];
    uint id;

    public void Make()
    {
        if (id != 0)
            return;
        uint vertex = Compile(Gl.VertexShader, vertexFile),
            fragment = Compile(Gl.FragmentShader, fragmentFile);
        id = Gl.CreateProgram();
        Gl.AttachShader(id, vertex);
        Gl.AttachShader(id, fragment);
        Gl.LinkProgram(id);
        // An attached shader keeps its source and syntax tree even after it is deleted.
        Gl.DetachShader(id, vertex);
        Gl.DetachShader(id, fragment);
        Gl.DeleteShader(vertex);
        Gl.DeleteShader(fragment);
        int fine;
        Gl.GetProgramiv(id, Gl.LinkStatus, &fine);
        if (fine == 0)
            throw new InvalidDataException(
                $"The shaders {vertexFile} and {fragmentFile} do not fit together:\n{Log(id, Gl.GetProgramInfoLog)}"
            );
        Gl.UseProgram(id);
        for (int unit = 0; unit < Units; unit++)
            Set($"picture{unit}", unit);
    }

    /// <summary>Frees the compiler's library of built-in functions; the driver loads it again when another shader needs it.</summary>
    public static void ReleaseCompiler()
    {
        if (Gl.ReleaseShaderCompiler == null)
            return;
        Gl.ReleaseShaderCompiler();
        Task.Run(NativeHeap.Trim); // it lay in many small blocks
    }

    public void Use()
    {
        Make();
        Gl.UseProgram(id);
    }

    // The setters apply to the program in use; a uniform that the compiler removed is ignored.
    public void Set(string name, int value) => Gl.Uniform1i(Place(name), value);

    public void Set(string name, float value) => Gl.Uniform1f(Place(name), value);

    public void Set(string name, Vector2 value) => Gl.Uniform2fv(Place(name), 1, (float*)&value);

    public void Set(string name, Vector3 value) => Gl.Uniform3fv(Place(name), 1, (float*)&value);

    public void Set(string name, Vector4 value) => Gl.Uniform4fv(Place(name), 1, (float*)&value);

    public void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            Gl.Uniform4fv(Place(name), values.Length, (float*)first);
    }

    /// <summary>Rows of a System.Numerics matrix become columns, which is the transposition that GLSL's "matrix * vector" needs.</summary>
    public void Set(string name, in Matrix4x4 value)
    {
        fixed (Matrix4x4* first = &value)
            Gl.UniformMatrix4fv(Place(name), 1, 0, (float*)first);
    }

    /// <summary>Writes a transform as three rows, for shaders that take many: the fourth is always 0 0 0 1.</summary>
    public static void WriteRows(in Matrix4x4 transform, Span<Vector4> rows)
    {
        rows[0] = new(transform.M11, transform.M21, transform.M31, transform.M41);
        rows[1] = new(transform.M12, transform.M22, transform.M32, transform.M42);
        rows[2] = new(transform.M13, transform.M23, transform.M33, transform.M43);
    }

    int Place(string name)
    {
        if (places.TryGetValue(name, out int place))
            return place;
        nint text = Marshal.StringToCoTaskMemUTF8(name);
        place = Gl.GetUniformLocation(id, (byte*)text);
        Marshal.FreeCoTaskMem(text);
        return places[name] = place;
    }

    static uint Compile(uint kind, string file)
    {
        byte[] source = Encoding.UTF8.GetBytes(Read(file) + '\0');
        uint shader = Gl.CreateShader(kind);
        fixed (byte* text = source)
        {
            byte* one = text;
            Gl.ShaderSource(shader, 1, &one, null);
        }
        Gl.CompileShader(shader);
        int fine;
        Gl.GetShaderiv(shader, Gl.CompileStatus, &fine);
        if (fine == 0)
            throw new InvalidDataException(
                $"{WorldFiles.Path("table", "shaders", file)} does not compile:\n{Log(shader, Gl.GetShaderInfoLog)}"
            );
        return shader;
    }

    static string Read(string file)
    {
        const string include = "#include ";
        var text = new StringBuilder();
        foreach (string line in File.ReadLines(WorldFiles.Path("table", "shaders", file)))
            text.Append(line.StartsWith(include, StringComparison.Ordinal) ? Read(line[include.Length..].Trim('"', ' ')) : line)
                .Append('\n');
        return text.ToString();
    }

    static string Log(uint id, delegate* unmanaged<uint, int, int*, byte*, void> read)
    {
        byte* text = stackalloc byte[LongestLog];
        text[0] = 0;
        read(id, LongestLog, null, text);
        return Marshal.PtrToStringUTF8((nint)text) ?? "";
    }

    public void Dispose()
    {
        if (id != 0)
            Gl.DeleteProgram(id);
        id = 0;
    }
}
