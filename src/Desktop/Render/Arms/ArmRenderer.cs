using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render.Arms;

/// <summary>Draws hands and sleeves, and their shadows projected along the light's direction.</summary>
sealed unsafe class ArmRenderer : IDisposable
{
    readonly Task<PersonModel> womanModel = Task.Run(() => PersonModel.Make(woman: true)),
        manModel = Task.Run(() => PersonModel.Make(woman: false));
    readonly ShaderProgram skin = new("skin.vs", "skin.fs"),
        silk = new("silk.vs", "silk.fs"),
        shade = new("shade.vs", "shade.fs");
    readonly Task<Mipmaps> silkWeave = Task.Run(() => Mipmaps.Of(Sleeve.Weave()));
    readonly Texture weave;
    readonly Matrix4x4[] bones = new Matrix4x4[Skeleton.Count];
    readonly Vector4[] rows = new Vector4[Skeleton.Count * 3];
    Person? woman,
        man;

    public ArmRenderer()
    {
        weave = new Texture(() => silkWeave.GetAwaiter().GetResult(), repeat: true);
        Resources = [skin, silk, shade, weave];
    }

    /// <summary>The resources that can be created before the first arm is drawn.</summary>
    public IReadOnlyList<IGpuResource> Resources { get; }

    public int Draws { get; set; }

    /// <summary>Towards the key light of the frame being drawn.</summary>
    public Vector3 ToLight { get; set; }

    /// <summary>Both arm models are built; until then the first arm would have to wait for them.</summary>
    public bool IsReady => womanModel.IsCompleted && manModel.IsCompleted && silkWeave.IsCompleted;

    /// <param name="eye">Where the camera stands in the space of the arms.</param>
    /// <param name="own">Beside the player's own tiles, lit like them.</param>
    public void Draw(in ArmInstance arm, in Matrix4x4 view, Vector3 eye, bool own)
    {
        Person person = PersonOf(arm);
        var forearm = Forearm.Of(arm);
        Skin(person, arm, forearm.Place);

        Prepare(skin, view, eye, own);
        skin.Set("bones", rows);
        skin.Set("skin", person.Skin);
        skin.Set("nail", person.Nail);
        bool mirrored = arm.Hand.GetDeterminant() < 0;
        if (mirrored)
            Gl.CullFace(Gl.Front);
        person.Hand.Draw();
        if (mirrored)
            Gl.CullFace(Gl.Back);

        Prepare(silk, view, eye, own);
        silk.Set("silk", person.Silk);
        silk.Set("cuff", person.Cuff);
        weave.Bind(0);
        Bend(silk, forearm);
        person.Sleeve.Draw();
        Draws += 2;
    }

    /// <summary>White where the arm stands between the lamp and the cloth.</summary>
    public void DrawShade(in ArmInstance arm, in Matrix4x4 fromLamp)
    {
        Person person = PersonOf(arm);
        var forearm = Forearm.Of(arm);
        Skin(person, arm, forearm.Place);
        shade.Use();
        shade.Set("view", fromLamp);
        shade.Set("bones", rows);
        Bend(shade, forearm);
        person.Shade.Draw();
        Draws++;
    }

    void Prepare(ShaderProgram shader, in Matrix4x4 view, Vector3 eye, bool own)
    {
        shader.Use();
        shader.Set("view", view);
        shader.Set("eye", eye);
        shader.Set("KEY", ToLight);
        shader.Set("own", own ? 1f : 0f);
    }

    Person PersonOf(in ArmInstance arm) =>
        arm.Kind == ArmKind.Woman
            ? woman ??= Person.Woman(womanModel.GetAwaiter().GetResult())
            : man ??= Person.Man(manModel.GetAwaiter().GetResult());

    void Skin(Person person, in ArmInstance arm, in Matrix4x4 forearm)
    {
        person.Bones.Place(arm.Pose, forearm, arm.Hand, bones);
        person.Bones.Skin(bones, rows);
    }

    /// <summary>Bends the sleeve, which is modelled straight.</summary>
    static void Bend(ShaderProgram shader, in Forearm forearm)
    {
        shader.Set("wrist", forearm.Wrist);
        shader.Set("elbow", forearm.Elbow);
        shader.Set("shoulder", forearm.Shoulder);
        shader.Set("up", Vector3.Normalize(Vector3.UnitY + forearm.Up * .25f));
        shader.Set("size", forearm.Size);
        shader.Set("way", forearm.SleeveLength());
    }

    public void Dispose()
    {
        woman?.Dispose();
        man?.Dispose();
        foreach (IGpuResource resource in Resources)
            resource.Dispose();
    }
}
