/*
 * Plays a friend match at the paper table, shows recordings at the real one, and puts both into
 * the same text form so that tests can compare them. PlayMatch creates the room, plays four rounds
 * and has LiveEnd describe each ended round from the model and the round-end message. Watch opens
 * a replay; Step and Jump then move it, and Seen reads the tiles back from the views. LiveEnd and
 * Seen differ just in how they read a player's tiles, and Describe does the rest.
 */
using Google.Protobuf;
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Records;

/// <summary>A signed-in player who plays friend matches at the paper table and watches replays at the real one.</summary>
public sealed class ReplayGame : IDisposable
{
    public ReplayGame(int chance = 1)
    {
        Game = new(chance);
        App.ControllerManager.Register<ResultController>(ControllerConst.Result);
    }

    public TableGame Game { get; }
    /// <summary>
    /// Looked up anew on each use, because each replay may bring its own window; a kept reference
    /// could point to an old one.
    /// </summary>
    public static RecordWindow Player => App.WindowManager.GetWindow<RecordWindow>(WindowConst.Record)!;
    public static GameView View => App.ViewManager.GetView<GameView>(ViewConst.Game)!;

    /// <summary>Plays a match of four rounds and goes to the hall. Returns its battle id and each round's table as it ended.</summary>
    public (int Battle, List<string> Ends) PlayMatch(GameType type, Bean_Stage_HomeCreate_Basic_Rule rules)
    {
        var model = Game.Model;
        // Overwrites the value in the caller's rules, so that the room has as many rounds as the
        // loop below plays.
        rules.RoundNum = 4;
        MahjongSocketCmd.CreateRoomWithMode(
            new()
            {
                HomeType = (int)HomeType.FriendGame,
                Category = (int)type,
                BasicRule = rules,
            }
        );
        Game.Until(() => TableGame.InScene(SceneConst.Game), "the friend room");
        // The match is started once as many joined players are ready as the rules ask for.
        Game.Quickly(
            () =>
                model.homeInfo!.JoinPlayerMap.Values.Count(player => player.Status == (int)PlayerStatus.PlayerStatusReady)
                == rules.PlayerNum,
            "the robots"
        );
        MahjongSocketCmd.MultyStart(model.homeInfo!.HomeId);
        var (ends, battle) = (new List<string>(), 0);
        for (var round = 1; round <= 4; round++)
        {
            // Both conditions are needed: until the next deal arrives, the model still tells of
            // the round that has ended.
            Game.Quickly(() => model.roundInfo?.RoundNum == round && model.roundStatus != ERoundStatus.RoundEnd, $"deal {round}");
            battle = model.roundInfo!.BattleId;
            Game.Play(() => model.roundStatus == ERoundStatus.RoundEnd, $"the end of round {round}", 3000);
            Game.Advance(1.5f);
            // The last round-end message heard belongs to this round, since the next one has not
            // been asked for yet.
            ends.Add(
                LiveEnd(
                    model,
                    Game.Road.Received.Last(heard =>
                        heard.What.PushDeskRoundEndInfo != null
                    ).What.PushDeskRoundEndInfo.BeanDeskRoundItemInfo
                )
            );
            if (round < 4)
                App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.FriendNextRound);
        }
        PlayerInfoMgr.Instance.EnterHall(false, false);
        Game.Until(() => TableGame.InScene(SceneConst.Hall), "the hall");
        return (battle, ends);
    }

    /// <summary>Runs the action that starts a replay and waits for the replay window.</summary>
    public void Watch(Action start)
    {
        // The replay enters the 3D scene, so its template is registered before start runs.
        Game.Stage.Scenes.Register(SceneName.GameScene3D, () => Templates.Instantiate(SceneName.GameScene3D));
        // A player from an earlier replay may still be open. Waiting for a different window object
        // keeps a second Watch from returning with the old one.
        var before = Player;
        start();
        Game.Until(() => Player is { } now && now != before && TableGame.InScene(SceneConst.Game), "the replay");
        Game.Advance(1);
    }

    public void Watch(SRI record) => Watch(() => ReplayLoader.OpenPlain(record.ToByteString()));

    /// <summary>
    /// Time passes in frames of 0.2 seconds, so the default of 0.6 gives three frames after the
    /// press.
    /// </summary>
    public void Step(float seconds = 0.6f)
    {
        Player.OnForwardBtn();
        for (var spent = 0f; spent < seconds; spent += 0.2f)
            Game.Frame(0.2f);
    }

    /// <summary>
    /// The frame is set first, because GotoAndStop is given no target of its own.
    /// </summary>
    public void Jump(int frame)
    {
        Player.curFrame = frame;
        Player.GotoAndStop();
        Game.Frame();
    }

    /// <summary>Hands, rivers, melds and points as the table's views show them.</summary>
    public string Seen() =>
        Describe(
            Game.Model,
            (player, seat) =>
                (
                    View.handCardViewMap[seat] is var hand
                    && seat == Direction.Front
                    && ((FrontHandView3D)hand).GetHandCards() is { Count: > 0 } own
                        ? own.Keys.Select(sid => ((FrontHandView3D)hand).GetCardObj(sid)!.GetCardInfo()!.Cid)
                        : Enumerable
                            .Range(0, 20)
                            .Select(((BaseHandView3D)hand).GetCardWithIndex)
                            .OfType<BaseCard3D>()
                            .Select(card => card.GetCardInfo()!.Cid),
                    View.cardRiverViewMap[seat]
                        .GetRiverCardList()
                        .Select(item =>
                            item.Object.Transform.LocalPosition == BaseRiverView3D.PlaceApart ? Apart(item.CardInfo.Cid) : item.CardInfo.Cid
                        ),
                    View.fuuroViewMap[seat].FuuroList.Select(group => group.fuuroInfo!)
                )
        );

    /// <summary>The tile that was turned up for the wild tiles lies beside the rivers.</summary>
    static int Apart(int cid) => -cid;

    /// <summary>The same for a live round that has just ended; a winning discard counts as part of the winner's hand.</summary>
    static string LiveEnd(GameModel model, Bean_Desk_RoundItemInfo end)
    {
        // Maps each winner's uid to the discard that was won. Results without a winning tile are
        // left out, and for any end other than Ron the map is empty.
        var won =
            end.EndType == (int)EndType.Ron
                ? end
                    .ResultList.Where(result => result.WinCardInfo != null)
                    .ToDictionary(result => result.Uid, result => result.WinCardInfo)
                : [];
        // The winning tile is added to the winner's hand and taken out of the river. DistinctBy
        // keeps it from counting twice when the hand already holds the same Sid. River tiles with
        // a Status other than 0 are dropped, and the tile turned up for the wild tiles is negated
        // just as Seen does it. A player without river or melds gets empty lists.
        return Describe(
            model,
            (player, _) =>
                (
                    end.HandCardInfoList[player.Uid]
                        .HandCardMap.Values.Concat(won.TryGetValue(player.Uid, out var tile) ? [tile] : [])
                        .DistinctBy(tile => tile.Sid)
                        .Select(tile => tile.Cid),
                    (model.riverInfo!.PartnerRiverMap.GetValueOrDefault(player.Uid)?.RiverCardList ?? [])
                        .Where(tile => tile.Status == 0 && won.Values.All(win => win.Sid != tile.Sid))
                        .Select(tile => tile.Sid == model.wallInfo?.GhostTipInfo?.Sid ? Apart(tile.Cid) : tile.Cid),
                    model.fuuroInfo.GetValueOrDefault(player.Uid) ?? []
                )
        );
    }

    /// <summary>
    /// Gives one line per player in the order of their uids, so two descriptions of the same table
    /// compare as plain strings, for example "Top 0: 11 12 13 | 5 | Pong5".
    /// </summary>
    static string Describe(
        GameModel model,
        Func<
            Bean_Desk_PartnerInfo,
            Direction,
            (IEnumerable<int> Hand, IEnumerable<int> River, IEnumerable<Bean_Card_FuuroCardInfo> Melds)
        > read
    ) =>
        string.Join(
            '\n',
            model
                .partnerList!.OrderBy(player => player.Uid)
                .Select(player =>
                {
                    var seat = model.GetPlayerRelativeDirection(player.Uid);
                    var (hand, river, melds) = read(player, seat);
                    // A meld is named by its type and lowest tile, so the order of its cards does
                    // not matter: three fives give Pong5.
                    var laid = melds.Select(meld => $"{(FuuroType)meld.Type}{meld.CardList.Min(tile => tile.Cid)}");
                    // The hand is sorted, since model and views may hold it in different orders.
                    // River and melds keep the order they are read in, so a difference there shows
                    // up.
                    return $"{seat} {player.PointNum}: {string.Join(' ', hand.Order())} | {string.Join(' ', river)} | {string.Join(' ', laid)}";
                })
        );

    public void Dispose() => Game.Dispose();
}
