namespace Lumora.Client.TableUi;

/// <summary>A flag at a seat: which winner the player was, or how else the round has ended there.</summary>
public sealed class ScmjGameEndFlag : BaseBehaviour
{
    const string GaveUp = "renshu";

    static readonly string[] byDiscard = ["yihu", "erhu", "sanhu"],
        byDraw = ["yizimo", "erzimo", "sanzimo"];

    public Figure figure = null!;

    string skin = "",
        clip = "";
    Direction seat;
    EndType type;

    /// <param name="direction">Whose.</param>
    /// <param name="end">How it ended.</param>
    /// <param name="index">The first winner, the second, the third.</param>
    public void SetValue(Direction direction, EndType end, int index)
    {
        var (oldSkin, oldClip) = (skin, clip);
        seat = direction;
        type = end;
        clip = direction is Direction.Front or Direction.Left ? "piaozi02_zuo" : "piaozi02_you";
        skin = end switch
        {
            EndType.Broken => GaveUp,
            EndType.Guohu => "guohu",
            EndType.MingPai => "mingbai",
            _ => (end == EndType.Ron ? byDiscard : byDraw).ElementAtOrDefault(index - 1) ?? skin,
        };
        if (Object.ActiveSelf && skin == GaveUp && (oldSkin, oldClip) == (skin, clip))
            return;
        Object.SetActive(true);
        figure.Skin = skin;
        figure.Play(clip);
    }

    protected override void OnCreate() => figure.OnComplete.AddListener(OnComplete);

    void OnComplete()
    {
        // Whoever opens the hand plays on, or has the server play for him.
        if (type == EndType.MingPai)
            InvokeLater(() => Object.SetActive(false), 1);
        else if (seat == Direction.Front && TableNow.Overlay is { } overlay)
        {
            overlay.autoPlay.Show(false);
            overlay.earlyFinish.Show(type);
        }
    }
}
