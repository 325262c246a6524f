namespace Lumora.Client.TableUi;

/// <summary>Sichuan rules: a flag at each seat whose round is over while the others play on.</summary>
public sealed class RoundEndFlags : OverlayElement
{
    /// <summary>By <see cref="Direction"/>.</summary>
    public ScmjGameEndFlag?[] endstate = null!;

    /// <summary>On a narrow screen the tile that the left player has won lies beside the own portrait, not below it.</summary>
    public override void FitScreen()
    {
        if (endstate.ElementAtOrDefault((int)Direction.Front) is { } own)
            own.Transform.AnchoredPosition = new(232, IsNarrow ? 186 : 252);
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
