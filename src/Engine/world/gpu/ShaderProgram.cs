/*
 * Compiles a vertex and a fragment shader from the art folder and sets their parameters through
 * cached locations. If a file is missing or the driver refuses the code, a built-in program that
 * shows nothing takes its place, so callers need no special case. A caller calls Use, then the Set
 * methods, then draws, with Fill or with a mesh of its own. Construction already needs the
 * graphics context.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Raylib_cs;

namespace Quorvex;

/// <summary>A shader from the art folder with its parameters by name. Without its files it draws nothing.</summary>
internal sealed unsafe class ShaderProgram : IDisposable
{
    private const string Include = "#include \"light.glsl\"";
    /// <summary>
    /// Every corner lands at 2, outside the visible range of -1 to 1, so no triangle reaches the
    /// picture.
    /// </summary>
    private const string NothingVertex = "#version 330\nvoid main() { gl_Position = vec4(2.0, 2.0, 2.0, 1.0); }";
    private const string NothingFragment = "#version 330\nout vec4 result;\nvoid main() { result = vec4(0.0); }";

    private readonly Dictionary<string, int> locations = [];
    private readonly uint id, noVertices = Rlgl.LoadVertexArray();

    public ShaderProgram(ArtFolder art, string vertex, string fragment)
    {
        var vertexCode = art.Try($"shaders/{vertex}.vert", file => Read(art, file));
        var fragmentCode = art.Try($"shaders/{fragment}.frag", file => Read(art, file));
        var isComplete = vertexCode is not null && fragmentCode is not null;
        id = isComplete ? Load(vertexCode!, fragmentCode!) : 0;
        // raylib hands back its default shader when compiling fails, so that number counts as a
        // failure just as 0 does. It also keeps Dispose from unloading a shader that raylib owns.
        if (id != 0 && id != Rlgl.GetShaderIdDefault())
            return;
        if (isComplete)
            art.Report($"shaders/{fragment}.frag", "The graphics driver refuses it.");
        id = Load(NothingVertex, NothingFragment);
    }

    public void Use() => Rlgl.EnableShader(id);

    // Parameters belong to the shader in use.

    public void Set(string name, float value) => Set(name, &value, ShaderUniformDataType.Float);

    public void Set(string name, Vector2 value) => Set(name, &value, ShaderUniformDataType.Vec2);

    public void Set(string name, Vector3 value) => Set(name, &value, ShaderUniformDataType.Vec3);

    public void Set(string name, Vector4 value) => Set(name, &value, ShaderUniformDataType.Vec4);

    public void Set(string name, ReadOnlySpan<Vector2> values)
    {
        // The count is in vectors, not in floats: three Vector2 values give 3.
        fixed (Vector2* first = values)
            Set(name, first, ShaderUniformDataType.Vec2, values.Length);
    }

    public void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            Set(name, first, ShaderUniformDataType.Vec4, values.Length);
    }

    /// <summary>raylib writes matrices by columns, System.Numerics thinks in rows.</summary>
    public void Set(string name, Matrix4x4 value) => Rlgl.SetUniformMatrix(Location(name), Matrix4x4.Transpose(value));

    /// <summary>Slot 0 is the texture that a shader calls texture0.</summary>
    public void Set(string name, int slot, uint texture)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        // Later texture calls expect slot 0 to be active. The shader itself gets the slot number,
        // not the texture's.
        Rlgl.ActiveTextureSlot(0);
        Set(name, &slot, ShaderUniformDataType.Int);
    }

    /// <summary>Runs the shader over the whole picture.</summary>
    public void Fill()
    {
        // The three corners carry no data, so the vertex shader has to place them by their number
        // alone. A core profile still wants a vertex array to be bound.
        Rlgl.EnableVertexArray(noVertices);
        Rlgl.DrawVertexArray(0, 3);
    }

    public void Dispose()
    {
        Rlgl.UnloadShaderProgram(id);
        Rlgl.UnloadVertexArray(noVertices);
    }

    private static string Read(ArtFolder art, string file)
    {
        var code = art.ReadText(file);
        // Only this exact spelling is replaced, and the inserted text is not searched for further
        // includes.
        return code.Contains(Include, StringComparison.Ordinal) ? code.Replace(Include, art.ReadText("shaders/light.glsl")) : code;
    }

    private static uint Load(string vertexCode, string fragmentCode)
    {
        fixed (byte* vertex = Terminated(vertexCode), fragment = Terminated(fragmentCode))
            return Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)fragment);
    }

    /// <summary>
    /// The native side reads up to a zero byte, which GetBytes does not add by itself.
    /// </summary>
    private static byte[] Terminated(string text) => Encoding.UTF8.GetBytes(text + '\0');

    private void Set(string name, void* value, ShaderUniformDataType type, int count = 1) =>
        Rlgl.SetUniform(Location(name), value, (int)type, count);

    private int Location(string name)
    {
        // The reference points into the dictionary, so nothing may be added to it before the
        // location is written. A name the shader lacks is kept too, as -1, which OpenGL ignores
        // when a value is set.
        ref var location = ref CollectionsMarshal.GetValueRefOrAddDefault(locations, name, out var isKnown);
        if (!isKnown)
            fixed (byte* text = Terminated(name))
                location = Rlgl.GetLocationUniform(id, (sbyte*)text);
        return location;
    }
}
