namespace Lumora.Client.TableUi;

/// <summary>Sichuan rules: a flag at each seat whose round is over while the others play on.</summary>
public sealed class RoundEndFlags : OverlayElement
{
    /// <summary>By <see cref="Direction"/>.</summary>
    public ScmjGameEndFlag?[] endstate = null!;

    /// <summary>The own flag hangs below the own plate, which is smaller on a narrow screen.</summary>
    public override void FitScreen()
    {
        if (endstate.ElementAtOrDefault((int)Direction.Front)?.Transform is not { } own)
            return;
        own.AnchoredPosition = IsNarrow ? new(44, 141) : new(55, 146);
        own.LocalScale = new(IsNarrow ? 0.8f : 1);
    }

    public override void Reset()
    {
        foreach (var flag in endstate)
            flag?.Object.SetActive(false);
    }

    /// <param name="seat">Whose.</param>
    /// <param name="end">How it ended.</param>
    /// <param name="index">The first winner, the second, the third.</param>
    public void Show(Direction seat, EndType end, int index) => endstate.ElementAtOrDefault((int)seat)?.SetValue(seat, end, index);
}
