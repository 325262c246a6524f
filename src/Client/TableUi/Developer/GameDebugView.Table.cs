/*
 * Fakes table events for the developer's buttons. Most methods build a small message and hand it
 * to Push, which dispatches it through the message centre under a socket name, so its listeners
 * run without a server; the others call the 3D table, the view or a controller directly. Three
 * counters carry over between presses, so repeated presses vary the wind, the seat or the step.
 */
using Google.Protobuf.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The buttons that put tiles on the table or start a match, mostly by a made-up push.</summary>
public sealed partial class GameDebugView
{
    const int EightOfCharacters = 8,
        NineOfCharacters = 9,
        OneOfBamboo = 21;

    /// <summary>
    /// The first and third only grow and are reduced by a modulo where they are used;
    /// testMatchIndex stays 0 or 1.
    /// </summary>
    int fuuroTest,
        testMatchIndex,
        testPutDownCount;

    /// <summary>Leaves the player alone at the table, with another wind each time.</summary>
    public void TestNewFuuro()
    {
        long uid = GameContext.Uid;
        // Either type gets the same three tiles, so the added kong also comes with three entries
        // in its list.
        var meld = new Bean_Card_FuuroCardInfo
        {
            Uid = uid,
            Type = (int)(Stage.Current.Random.Next(2) == 0 ? FuuroType.KaKong : FuuroType.Pong),
            CardList = { Enumerable.Range(0, 3).Select(_ => new Bean_Card_HandCardInfo { Cid = NineOfCharacters, Uid = uid }) },
        };
        // Successive presses give winds 4, 3, 2, 1 and then 4 again. The seats are replaced before
        // the push, so its listeners find the meld's owner as the sole partner.
        Model?.ResetPartnerListInfo([new() { Uid = uid, DoorWind = 4 - fuuroTest++ % 4 }]);
        Push(
            SocketMsg.SocketFuuroChanged,
            new()
            {
                PushDeskFuuroCardInfo = new() { Uid = uid, FuuroCardInfo = meld },
            }
        );
    }

    public void TestHuAction()
    {
        foreach (var seat in (Direction[])[Direction.Left, Direction.Top, Direction.Right])
        {
            var hand = new MapField<int, Bean_Card_HandCardInfo>();
            // Keys and Sids both run from 1 to 14, which keeps tiles of one kind distinct.
            for (var key = 1; key <= 14; key++)
                hand[key] = new() { Cid = NineOfCharacters, Sid = key };
            Table3D?.handCardViewMap[seat].ShowOpenCards(hand, new() { Cid = EightOfCharacters }, true);
        }
    }

    public void TestPutdown()
    {
        if (Model?.partnerList is not { Length: > 0 } seats)
            return;
        // The discards go round the seats: with four of them, presses use index 0, 1, 2, 3, then
        // 0. The counter does not move when nobody is seated.
        var tile = new Bean_Card_RiverCardInfo { Cid = OneOfBamboo, Uid = seats[testPutDownCount++ % seats.Length].Uid };
        Push(SocketMsg.SocketPutdown, new() { PushDeskNewPutdownCardInfo = new() { BeanCardRiverCardInfo = tile } });
    }

    public void TestScmjHu() =>
        (App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.GetCompt() as ScmjGameControllerCompt)?.TestHuPai();

    public void TestShowAllCardWall() => Table3D?.ShowAllCardWall();

    public void OnInitCardWall() => View?.InitCardWall(WallTiles, GameContext.Uid, true);

    public void TestUpgrade()
    {
        // This object is shared, so it is filled before the match starts; listeners to that push
        // can then read a rise from level 2 to 3.
        var rise = QuickStartNewMgr.Instance.upgradeInfo;
        rise.lastHomeDetail = new() { level = 2, basePoint = 1000 };
        rise.nowHomeDetail = new() { level = 3, basePoint = 2000 };
        rise.hasShowAction = false;
        PlayerInfoMgr.Instance.SetHomeConfig(new() { category = 1, subType = 1 });
        StartMatch();
    }

    /// <summary>One press starts the search for a table, the next takes the seat.</summary>
    public void TestMatch()
    {
        if (testMatchIndex == 0)
            StartMatch();
        else
            View?.matchController?.ShowMatchAction(null);
        // Flips between 0 and 1 even when there was no view to animate. TestUpgrade starts a match
        // without touching it.
        testMatchIndex ^= 1;
    }

    static void StartMatch() =>
        Push(
            SocketMsg.SocketMatchStart,
            new()
            {
                ResHomeMatch = new() { Countdown = 30, ServerId = 10001 },
            }
        );

    static void Push(string name, PbMessage message) => App.MessageCenter.Dispatch(name, message);
}
