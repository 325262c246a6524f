namespace Lumora.Client.Lobby;

/// <summary>Not built yet.</summary>
public sealed class ScoreInfo
{
    public long uid;
    public int deskType,
        category,
        roundCount,
        winCount,
        loseCount,
        maxFan,
        fanId,
        winCard;
    public string ghost = "",
        cardList = "";
}
