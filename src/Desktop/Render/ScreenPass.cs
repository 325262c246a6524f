namespace Lumora.Desktop.Render;

/// <summary>Runs a fragment shader over a whole target: one triangle without a vertex buffer.</summary>
sealed unsafe class ScreenPass : IDisposable
{
    uint array;

    public ScreenPass()
    {
        uint array;
        Gl.GenVertexArrays(1, &array);
        this.array = array;
    }

    public void Draw()
    {
        Gl.BindVertexArray(array);
        Gl.DrawArrays(Gl.Triangles, 0, 3);
    }

    public void Dispose()
    {
        uint array = this.array;
        if (array != 0)
            Gl.DeleteVertexArrays(1, &array);
        this.array = 0;
    }
}
