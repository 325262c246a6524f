namespace Lumora.Client.Login;

/// <summary>The switches that a login answer carries. Those called shares run from 0 to 10: they admit ids whose last digit lies below.</summary>
public abstract class SwitchBlock
{
    public int shareOpen,
        shareab,
        friendGameOpen,
        friendGameHistoryOpen;

    /// <summary>Shares of the three-dimensional table and of the new hall.</summary>
    public int newScene,
        newLobby;
    public bool reADSwitch;

    /// <summary>What may be exchanged; more than two pieces open the whole list.</summary>
    public string? exchange;
    public int emConsumeType,
        appPlayCards,
        camera,
        newBattleShow,
        score_showtime,
        tingShowMinFan;
    public int[]? quickStartTypeList,
        supNoCheatCardTest;
    public int getcityfromsvr,
        supNoCheatCardStreet,
        showIP;
    public long readGPS,
        cityUpdateDis;
}

public sealed class BeanSw : SwitchBlock;

/// <summary>The player's switches; until the first login they stand as follows.</summary>
public sealed class Sw : SwitchBlock
{
    public Sw()
    {
        (shareOpen, shareab, friendGameOpen, friendGameHistoryOpen, exchange) = (1, -1, 1, 1, "");
        (quickStartTypeList, supNoCheatCardTest, cityUpdateDis) = ([1, 11, 15, 17], [0], 1000);
    }

    /// <summary>Every one of them, also those that the answer left out.</summary>
    public void Take(BeanSw answer) => Records.Copy<SwitchBlock>(answer, this);
}
