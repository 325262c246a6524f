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
    readonly Task<Levels> silkWeave = Task.Run(() => Levels.Of(Sleeve.Weave()));
    readonly Texture weave;
    readonly Matrix4x4[] bones = new Matrix4x4[Skeleton.Count];
    readonly Vector4[] rows = new Vector4[Skeleton.Count * 3];
    Person? woman,
        man;

    public ArmRenderer()
    {
        weave = new Texture(() => silkWeave.GetAwaiter().GetResult(), repeat: true);
        Parts = [skin, silk, shade, weave];
    }

    /// <summary>The resources that can be created before the first arm is drawn.</summary>
    public IReadOnlyList<IPart> Parts { get; }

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
        var (wrist, forearm, along, up, size) = Forearm(arm);
        Skin(person, arm, forearm);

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
        Bend(silk, wrist, arm.Shoulder, along, up, size);
        person.Sleeve.Draw();
        Draws += 2;
    }

    /// <summary>White where the arm stands between the lamp and the cloth.</summary>
    public void DrawShade(in ArmInstance arm, in Matrix4x4 fromLamp)
    {
        Person person = PersonOf(arm);
        var (wrist, forearm, along, up, size) = Forearm(arm);
        Skin(person, arm, forearm);
        shade.Use();
        shade.Set("view", fromLamp);
        shade.Set("bones", rows);
        Bend(shade, wrist, arm.Shoulder, along, up, size);
        person.Shade.Draw();
        Draws++;
    }

    void Prepare(ShaderProgram shader, in Matrix4x4 view, Vector3 eye, bool own)
    {
        shader.Use();
        shader.Set("view", view);
        shader.Set("eye", eye);
        shader.Set("KEY", ToLight);
        shader.Set("shadows", 1f);
        shader.Set("own", own ? 1f : 0f);
    }

    Person PersonOf(in ArmInstance arm) =>
        arm.Person == 0
            ? woman ??= Person.Woman(womanModel.GetAwaiter().GetResult())
            : man ??= Person.Man(manModel.GetAwaiter().GetResult());

    void Skin(Person person, in ArmInstance arm, in Matrix4x4 forearm)
    {
        person.Bones.Place(arm.Pose, forearm, arm.Hand, bones);
        person.Bones.Skin(bones, rows);
    }

    /// <summary>
    /// The forearm's transform: it leaves the wrist halfway between the hand's direction and the direction to the shoulder.
    /// </summary>
    static (Vector3 Wrist, Matrix4x4 Forearm, Vector3 Along, Vector3 Up, float Size) Forearm(in ArmInstance arm)
    {
        Vector3 wrist = arm.Hand.Translation,
            up = Vector3.TransformNormal(Vector3.UnitY, arm.Hand);
        float size = up.Length();
        Vector3 back = Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, arm.Hand));
        Vector3 along = Vector3.Normalize(back * .55f + Vector3.Normalize(arm.Shoulder - wrist) * .45f);
        Vector3 side = Vector3.Normalize(Vector3.Cross(up, along));
        up = Vector3.Cross(along, side);
        if (arm.Hand.GetDeterminant() < 0)
            side = -side;
        return (wrist, Skeleton.Axes(side * size, up * size, along * size, wrist), along, up, size);
    }

    /// <summary>The sleeve runs within the triangle of wrist, elbow and shoulder.</summary>
    public static (Vector3 Wrist, Vector3 Elbow) WristAndElbow(in ArmInstance arm)
    {
        var (wrist, _, along, _, _) = Forearm(arm);
        return (wrist, Elbow(wrist, arm.Shoulder, along));
    }

    static Vector3 Elbow(Vector3 wrist, Vector3 shoulder, Vector3 along) => wrist + along * (shoulder - wrist).Length() * .48f;

    static void Bend(ShaderProgram shader, Vector3 wrist, Vector3 shoulder, Vector3 along, Vector3 up, float size)
    {
        Vector3 elbow = Elbow(wrist, shoulder, along),
            last = wrist;
        float way = 0;
        for (int i = 1; i <= 12; i++)
        {
            float t = i / 12f;
            Vector3 at = Vector3.Lerp(Vector3.Lerp(wrist, elbow, t), Vector3.Lerp(elbow, shoulder, t), t);
            way += (at - last).Length();
            last = at;
        }
        shader.Set("wrist", wrist);
        shader.Set("elbow", elbow);
        shader.Set("shoulder", shoulder);
        shader.Set("up", Vector3.Normalize(Vector3.UnitY + up * .25f));
        shader.Set("size", size);
        shader.Set("way", way);
    }

    public void Dispose()
    {
        foreach (IDisposable? part in new IDisposable?[] { woman, man })
            part?.Dispose();
        foreach (IPart part in Parts)
            part.Dispose();
    }
}
