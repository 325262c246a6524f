namespace Lumora.Client.Table;

/// <summary>The one request that only the Sichuan family makes.</summary>
public static class ScmjCmd
{
    /// <summary>Gives three tiles away. Pushes tell the rest.</summary>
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
