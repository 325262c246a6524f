namespace Lumora.Desktop.Render.Arms;

/// <summary>The meshes of one arm model, before upload to the GPU.</summary>
sealed record PersonModel(Skeleton Bones, MeshBuilder Hand, MeshBuilder Sleeve, MeshBuilder Shade)
{
    /// <summary>Takes about half a second on several cores.</summary>
    public static PersonModel Make(bool woman)
    {
        var bones = new Skeleton(woman ? HandShape.Woman : HandShape.Man);
        var field = new HandField(bones);
        MeshBuilder sleeve = Arms.Sleeve.Build(woman),
            shade = HandMesh.Build(bones, field, .036f);
        shade.Add(sleeve);
        return new PersonModel(bones, HandMesh.Build(bones, field, .0165f), sleeve, shade);
    }
}
