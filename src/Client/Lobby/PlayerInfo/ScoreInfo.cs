namespace Lumora.Client.Lobby;

/// <summary>A player's statistics in one game at one kind of table, with the hand of the best win.</summary>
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
