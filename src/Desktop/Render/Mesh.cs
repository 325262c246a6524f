/*
 * Holds one indexed triangle mesh in OpenGL buffers under a vertex array that remembers their
 * layout. Make runs the recipe once and uploads its result; both Draw methods call it first, so
 * making it early is optional. The instanced Draw adds a further buffer of per-copy data at its
 * first use and refills it at each call. A nonzero array marks the mesh as made, and Make and
 * Dispose both go by it.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render;

/// <summary>A mesh on the GPU, drawn once or instanced.</summary>
/// <param name="recipe">Called at the first use; the builder that it returns is emptied.</param>
sealed unsafe class Mesh(Func<MeshBuilder> recipe) : IGpuResource
{
    // The vertex shaders' attribute locations.
    const uint Position = 0,
        Normal = 1,
        Picture = 2,
        Colour = 3,
        Bones = 4,
        Place = 5, // and the next three: a matrix takes four
        Tint = 9,
        Look = 10;

    int count;
    uint array,
        vertices,
        indices,
        copies;

    public void Make()
    {
        if (this.array != 0)
            return;
        MeshBuilder builder = recipe();
        // Locals, because the address of an object's field cannot be taken without pinning the
        // object.
        uint array,
            vertices,
            indices;
        Gl.GenVertexArrays(1, &array);
        Gl.GenBuffers(1, &vertices);
        Gl.GenBuffers(1, &indices);
        this.array = array;
        this.vertices = vertices;
        this.indices = indices;
        // Must be read before the builder is emptied below; the draw calls need it later.
        count = builder.Indices.Count;

        // Bound before the uploads, since the vertex array records the index buffer's binding as
        // well as the attributes.
        Gl.BindVertexArray(array);
        Upload<Vertex>(Gl.ArrayBuffer, vertices, CollectionsMarshal.AsSpan(builder.Vertices), Gl.StaticDraw);
        Upload<ushort>(Gl.ElementArrayBuffer, indices, CollectionsMarshal.AsSpan(builder.Indices), Gl.StaticDraw);
        Input<Vertex>(Position, 3, nameof(Vertex.Position));
        Input<Vertex>(Normal, 3, nameof(Vertex.Normal));
        Input<Vertex>(Picture, 2, nameof(Vertex.Picture));
        Input<Vertex>(Colour, 4, nameof(Vertex.Colour), bytes: true);
        Input<Vertex>(Bones, 4, nameof(Vertex.Bones));
        Gl.BindVertexArray(0);
        // The arms' builders outlive the upload, with megabytes of vertices.
        builder.Vertices.Clear();
        // Clear alone would keep the lists' capacity and so their memory.
        builder.Vertices.TrimExcess();
        builder.Indices.Clear();
        builder.Indices.TrimExcess();
    }

    public void Draw()
    {
        Make();
        Gl.BindVertexArray(array);
        Gl.DrawElements(Gl.Triangles, count, Gl.UnsignedShort, 0);
    }

    public void Draw(ReadOnlySpan<TileInstance> copies)
    {
        Make();
        Gl.BindVertexArray(array);
        // Needs the vertex array bound, which then keeps these attributes, so later draws only
        // replace the buffer's content.
        if (this.copies == 0)
            MakeRoomForCopies();
        Upload(Gl.ArrayBuffer, this.copies, copies, Gl.StreamDraw);
        Gl.DrawElementsInstanced(Gl.Triangles, count, Gl.UnsignedShort, 0, copies.Length);
    }

    void MakeRoomForCopies()
    {
        uint copies;
        Gl.GenBuffers(1, &copies);
        this.copies = copies;
        Gl.BindBuffer(Gl.ArrayBuffer, copies);
        // One attribute per matrix row, 16 bytes apart: row 2 goes to location 7 at offset 32.
        for (uint row = 0; row < 4; row++)
            Input<TileInstance>(Place + row, 4, nameof(TileInstance.Place), plus: (int)row * sizeof(Vector4), perCopy: true);
        Input<TileInstance>(Tint, 4, nameof(TileInstance.Tint), bytes: true, perCopy: true);
        Input<TileInstance>(Look, 3, nameof(TileInstance.Cell), perCopy: true);
    }

    /// <summary>
    /// Reads from whichever buffer is bound to ArrayBuffer at the time of the call, so bind that
    /// first. Bytes arrive in the shader scaled from 0..255 to 0..1; a divisor of 1 advances the
    /// attribute once per copy instead of per vertex.
    /// </summary>
    static void Input<T>(uint number, int values, string field, bool bytes = false, int plus = 0, bool perCopy = false)
        where T : unmanaged
    {
        nint at = Marshal.OffsetOf<T>(field) + plus;
        Gl.EnableVertexAttribArray(number);
        Gl.VertexAttribPointer(number, values, bytes ? Gl.UnsignedByte : Gl.Float, (byte)(bytes ? 1 : 0), sizeof(T), at);
        if (perCopy)
            Gl.VertexAttribDivisor(number, 1);
    }

    static void Upload<T>(uint kind, uint buffer, ReadOnlySpan<T> data, uint use)
        where T : unmanaged
    {
        Gl.BindBuffer(kind, buffer);
        fixed (T* first = data)
            Gl.BufferData(kind, data.Length * sizeof(T), first, use);
    }

    public void Dispose()
    {
        if (this.array == 0)
            return;
        uint array = this.array;
        Gl.DeleteVertexArrays(1, &array);
        this.array = 0;
        // The buffer for copies is still 0 if the mesh was never drawn instanced.
        foreach (uint buffer in new[] { vertices, indices, copies })
        {
            uint one = buffer;
            if (one != 0)
                Gl.DeleteBuffers(1, &one);
        }
    }
}
