namespace Lumora.Client.Login;

/// <summary>The switches of a login answer. A share runs from 0 to 10 and admits players whose id ends in a lower digit.</summary>
public abstract class SwitchBlock
{
    // ---- lobby ----

    /// <summary>Share: the newer lobby.</summary>
    public int newLobby;

    /// <summary>1: the game can be shared. The free coins, the sign-in rewards and the carnival are offered only then.</summary>
    public int shareOpen;

    /// <summary>1: friend rooms can be opened.</summary>
    public int friendGameOpen;

    /// <summary>1: the records list the matches in friend rooms too.</summary>
    public int friendGameHistoryOpen;

    /// <summary>Hours for which an old match's total score can be read once the player has paid for it.</summary>
    public int score_showtime;

    /// <summary>After an interrupted video the player is asked whether to watch it again.</summary>
    public bool reADSwitch;

    /// <summary>What may be exchanged; more than two pieces open the whole list.</summary>
    public string? exchange;

    // ---- table ----

    /// <summary>Share: the 3D table.</summary>
    public int newScene;

    /// <summary>Share, which also admits the digit itself: a dragged tile follows the pointer everywhere.</summary>
    public int appPlayCards;

    /// <summary>Share: the newer buttons for claiming a tile.</summary>
    public int newBattleShow;

    /// <summary>Unlimited games: the best discards of a ready hand name patterns of at least this value. 0: none.</summary>
    public int tingShowMinFan;

    /// <summary>How emotes are paid for. 99: they are free.</summary>
    public int emConsumeType;

    // ---- location check ----

    /// <summary>The game types whose matches begin with the check. -2 as the first: all, -1: none.</summary>
    public int[]? supNoCheatCardTest;

    /// <summary>Not 0: a player's place is told down to the street.</summary>
    public int supNoCheatCardStreet;

    /// <summary>Not 0: the players' network addresses are shown.</summary>
    public int showIP;

    /// <summary>Above 0: a place that was looked up a short time ago is not looked up again.</summary>
    public long readGPS;

    /// <summary>How far a player must move, in metres, before his city is looked up again.</summary>
    public long cityUpdateDis;

    // ---- sent by servers, but without an effect in this client ----

    public int shareab,
        camera,
        getcityfromsvr;
    public int[]? quickStartTypeList;
}

public sealed class BeanSw : SwitchBlock;

/// <summary>The player's switches, with the defaults used before the first login.</summary>
public sealed class Sw : SwitchBlock
{
    public Sw()
    {
        shareOpen = 1;
        shareab = -1;
        friendGameOpen = 1;
        friendGameHistoryOpen = 1;
        exchange = "";
        quickStartTypeList = [1, 11, 15, 17];
        supNoCheatCardTest = [0];
        cityUpdateDis = 1000;
    }

    /// <summary>Copies all switches, including those that the answer left out.</summary>
    public void Take(BeanSw answer) => Fields.Copy<SwitchBlock>(answer, this);
}
