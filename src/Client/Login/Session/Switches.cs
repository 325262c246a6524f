namespace Lumora.Client.Login;

/// <summary>The switches of a login answer. A share runs from 0 to 10 and admits players whose id ends in a lower digit.</summary>
public abstract class SwitchBlock
{
    public int shareOpen,
        shareab,
        friendGameOpen,
        friendGameHistoryOpen;

    /// <summary>Roll-out shares of the 3D table and of the new lobby.</summary>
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

/// <summary>The player's switches, with the defaults used before the first login.</summary>
public sealed class Sw : SwitchBlock
{
    public Sw()
    {
        (shareOpen, shareab, friendGameOpen, friendGameHistoryOpen, exchange) = (1, -1, 1, 1, "");
        (quickStartTypeList, supNoCheatCardTest, cityUpdateDis) = ([1, 11, 15, 17], [0], 1000);
    }

    /// <summary>Copies all switches, including those that the answer left out.</summary>
    public void Take(BeanSw answer) => Records.Copy<SwitchBlock>(answer, this);
}
