namespace Lumora.Client.Table;

/// <summary>The request that only Sichuan tables send.</summary>
public static class ScmjCmd
{
    /// <summary>Sends the three tiles to exchange; the server answers with pushes.</summary>
    public static void ChangeCard(IEnumerable<int> sids) =>
        App.ConnManager.SendPbMsg(
            new()
            {
                ReqCmd = "home.desk.change_card",
                ReqUid = GameContext.Uid,
                ReqHomeId = TableNow.Model?.deskInfo?.HomeId ?? 0,
                ReqDeskChangeCard = new() { Sids = { sids } },
            },
            GameSocketType.Game
        );
}
