namespace Lumora.Client.Table;

/// <summary>The arrow over a discard that leaves a ready hand.</summary>
public sealed class TingArrow : TileMark
{
    Image picture = null!;

    public BestChoose Kind { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        picture = new SceneObject("arrow", Transform).AddComponent<Image>();
    }

    public override void Place() => SetTingArrowKind(BestChoose.NORMAL);

    internal static string PictureOf(BestChoose type) =>
        type switch
        {
            BestChoose.NORMAL_DISABLED => "pic_hting",
            BestChoose.TING => "bg_hting",
            BestChoose.TING_DISABLED => "bg_ting",
            _ => "pic_ting",
        };

    /// <summary>The mark of the best discard, which stands higher than the plain arrow.</summary>
    internal static bool IsAdvice(BestChoose type) => type is BestChoose.TING or BestChoose.TING_DISABLED;

    public void SetTingArrowKind(BestChoose type)
    {
        Kind = type;
        picture.Sprite = PictureOf(type);
        picture.SetNativeSize();
        Place(new(0, IsAdvice(type) ? 0.07f : 0.06f, 0), new(14, 180, 0), 0.00075f);
    }
}
