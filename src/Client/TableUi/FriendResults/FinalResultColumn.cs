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

    /// <summary>The glow around a player who did not lose, and the mark of the room's owner.</summary>
    public SceneObject frame = null!,
        dealerIcon = null!;

    /// <summary>None for a player who has left the table.</summary>
    public Bean_Desk_PartnerInfo? Player { get; private set; }

    public void Show(Bean_Desk_PartnerInfo? player, int points, (string Label, string Count)[] tally, bool isOwner)
    {
        Player = player;
        Object.SetActive(true);
        imgAvatar.SetData(new IconData(player?.AvtarUrl ?? "", player?.Uid ?? 0));
        NickName.Value = App.StringUtils.NameReplace(player?.Nickname ?? "", 8);
        Uid.Value = player != null ? "ID:" + player.Uid : "";
        dealerIcon.SetActive(isOwner);
        labZimo.Value = string.Join('\n', tally.Select(line => line.Label));
        labZimoCnt.Value = string.Join('\n', tally.Select(line => line.Count));

        var lost = points < 0;
        bg.Sprite = lost ? "hy_lan" : "hy_huang";
        frame.SetActive(!lost);
        NickName.Colour = Colour.Parse(lost ? "#334c80" : "#cc5214");
        Uid.Colour = Colour.Parse(lost ? "#5c7a99" : "#cc8f52");
        labZimo.Colour = labZimoCnt.Colour = Colour.Parse(lost ? "#4c6680" : "#99632e");
        score.SetFont(lost ? "result_lose_num_" : "result_win_num_");
        score.SetText(lost ? $"{points}" : $"+{points}");
    }

    public void ShowCrown(bool isBest)
    {
        iconWin.Object.SetActive(isBest);
        if (!isBest)
            return;
        iconWin.Play("dayingjia01");
        iconWin.Queue("dayingjia02", loop: true);
    }
}
