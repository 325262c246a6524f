/*
 * Draws one player's total, tally and name in colours that follow the sign of the points. The
 * window calls Show first, which activates the column and remembers the player for a press on the
 * avatar, and then ShowCrown, which alone controls the winner's glow and figure.
 */
namespace Lumora.Client.TableUi;

/// <summary>One player's column in the final result of a friend match.</summary>
public sealed class FinalResultColumn : BaseBehaviour
{
    public Image bg = null!;
    public IconBase imgAvatar = null!;
    public Text NickName = null!,
        Uid = null!,
        labZimo = null!,
        labZimoCnt = null!;
    public ArtNumber score = null!;
    public Figure iconWin = null!;

    /// <summary>The glow around the match's winner, and the mark of the room's owner.</summary>
    public SceneObject frame = null!,
        dealerIcon = null!;

    /// <summary>None for a player who has left the table.</summary>
    public Bean_Desk_PartnerInfo? Player { get; private set; }

    /// <summary>
    /// With no player the name and ID are blank and the avatar gets an empty address and 0, but
    /// points and tally still show.
    /// </summary>
    public void Show(Bean_Desk_PartnerInfo? player, int points, (string Label, string Count)[] tally, bool isOwner)
    {
        Player = player;
        Object.SetActive(true);
        imgAvatar.SetData(new IconData(player?.AvtarUrl ?? "", player?.Uid ?? 0));
        NickName.Value = player?.Nickname ?? "";
        Uid.Value = player != null ? "ID:" + player.Uid : "";
        dealerIcon.SetActive(isOwner);
        // Labels and counts go into two separate texts in the same order, so that line n of one
        // belongs to line n of the other.
        labZimo.Value = string.Join('\n', tally.Select(line => line.Label));
        labZimoCnt.Value = string.Join('\n', tally.Select(line => line.Count));

        var meaning = MeaningColours.MeaningOf(points);
        (bg.Sprite, var font) = meaning switch
        {
            Meaning.Gain => ("hy_huang", "result_win_num_"),
            Meaning.Loss => ("hy_lan", "result_lose_num_"),
            _ => ("hy_ping", "result_even_num_"),
        };
        NickName.Colour = meaning.OnIvory();
        score.SetFont(font);
        // Only a gain needs its sign added: 25 becomes "+25", while -25 brings its own minus and 0
        // stays bare.
        score.SetText(points > 0 ? $"+{points}" : $"{points}");
    }

    public void ShowCrown(bool isBest)
    {
        frame.SetActive(isBest);
        iconWin.Object.SetActive(isBest);
        if (!isBest)
            return;
        // The first animation plays once as an entrance, and the queued one then loops.
        iconWin.Play("dayingjia01");
        iconWin.Queue("dayingjia02", loop: true);
    }
}
