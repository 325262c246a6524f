using System.Text.Json.Nodes;
using Protocol;
using static Protocol.GameType;

namespace Lumora.TableServer.Rules;

public sealed partial record GameRules
{
    /// <summary>
    /// The rules of a coin room: the game type's defaults, overridden by the room's row of "home_config" and then by its row of
    /// "gold_rule_config". Tables take them from <see cref="CoinRoom.Rules"/>.
    /// </summary>
    internal static GameRules ForCoin(int category, JsonObject record, JsonObject? rule) =>
        ForType(category)
            .Overlay(key =>
                (rule?[key] ?? record[key]) switch
                {
                    JsonValue value when value.TryGetValue(out bool flag) => flag ? 1 : 0,
                    JsonValue value when value.TryGetValue(out int number) => number,
                    _ => null,
                }
            );

    /// <summary>A friend room as its form asks for it. Options the form does not offer and values nobody offers are ignored.</summary>
    public static GameRules ForFriend(int category, Bean_Stage_HomeCreate_Basic_Rule asked, IReadOnlyDictionary<int, int>? fanMap = null)
    {
        int? Chosen(string key)
        {
            if (RoomOption.Find(key, category) is not { } option)
                return null;
            var value = MessageField.Find<Bean_Stage_HomeCreate_Basic_Rule>(key)?.GetValue(asked);
            return option.Accept(
                value switch
                {
                    true => 1,
                    false => 0,
                    int number => number,
                    _ => option.Default,
                }
            );
        }
        var rules = (
            ForType(category) with
            {
                IsFriendRoom = true,
                LastTile = 0,
                FollowDealer = false,
                PassedWinBlocks = false,
                Horses = new(HorseOwners.Row, 2),
            }
        ).Overlay(Chosen);
        return rules with { FanValues = rules.ChosenFans(fanMap, Chosen) };
    }

    /// <summary>The patterns on the form of a game type; where every hand wins, there is no choice about the plainest.</summary>
    public static IEnumerable<int> OfferedFans(int category) =>
        ForType(category) is { Family: Family.Guangdong } rules
            ? rules.FanValues.Keys.Where(id => (YakuType)id != YakuType.JiHu || (GameType)category != TypeBaiDaJiHu)
            : [];

    /// <summary>
    /// The values offered for a pattern: normal, double, and 0 (off) unless it is a basic one. Empty if it is not on the form.
    /// </summary>
    public static int[] OfferedPoints(int category, int fan)
    {
        if (!OfferedFans(category).Contains(fan))
            return [];
        var usual = (GameType)category == TypeTuiDaoHu ? 2 : ForType(category).FanValue(fan);
        var required = (YakuType)fan switch
        {
            YakuType.JiHu => true,
            YakuType.PingHu => (GameType)category is not (TypeChaoShan or TypeHuiZhouZhuangGuiPai or TypeHuiZhouZhuangBuHua),
            _ => false,
        };
        return required ? [usual, 2 * usual] : [0, usual, 2 * usual];
    }

    /// <summary>The patterns as the owner values them, without those that the chosen options switch off.</summary>
    Dictionary<int, int> ChosenFans(IReadOnlyDictionary<int, int>? asked, Func<string, int?> chosen)
    {
        var fans = new Dictionary<int, int>();
        foreach (var (id, usual) in FanValues)
            if (!Pattern.Find(id)!.OffWhileIn(Category).Any(off => chosen(off.Option) == off.Value))
                fans[id] =
                    asked != null && asked.TryGetValue(id, out var value) && OfferedPoints(Category, id).Contains(value) ? value : usual;
        return fans;
    }

    GameRules Overlay(Func<string, int?> option)
    {
        int Number(string key, int own) => option(key) ?? own;
        bool Flag(string key, bool own) => option(key) is { } value ? value != 0 : own;

        // Characters and honours are never both removed: too few tiles would be left.
        var tiles = Kinds;
        if (Flag("twoRoomCard", false))
            tiles &= ~Tile.Characters;
        else if (Type is TypeTuiDaoHu or TypeHongZhong or TypeChaoShan or TypeBaiDaJiHu or TypeZhuoPaiTuiDaoHu && !Flag("hasHonors", true))
            tiles &= ~Tile.Honours | SetAside;
        if (Type == TypeHuiZhouZhuangGuiPai)
            tiles = tiles & ~Tile.Flowers | FirstFlowers(Math.Clamp(Number("flowerCount", 4), 0, 8));

        // Game types with their own wild flowers or red dragons ignore this option; 0 means no wild tiles.
        var wild = Wild;
        if (
            Type is Type100 or TypeTuiDaoHu or TypeHongZhong or TypeTwo or TypeChaoShan or TypeZhuoPaiTuiDaoHu or TYPE_GUOHU100
            && option("openGhostType") is { } chosen
        )
            wild = (WildRule)chosen is WildRule.White or WildRule.Next or WildRule.NextTwo or WildRule.Red
                ? (WildRule)chosen
                : WildRule.None;
        if (Type == TypeHuiZhouZhuangGuiPai && (tiles & Tile.Flowers) == 0)
            wild = WildRule.None;
        if (wild == WildRule.White)
            tiles |= Tile.Bit(Tile.White);
        if (wild == WildRule.Red)
            tiles |= Tile.Bit(Tile.Red);

        var discards = DiscardWins;
        if (IsFriendRoom && option("ronWin") is { } allowed)
            discards =
                allowed == 0 ? DiscardWins.No
                : Flag("chickenCantRonwin", Type == TypeZhuoPaiTuiDaoHu) ? DiscardWins.NotChicken
                : DiscardWins.All;

        // In the blood games a self-drawn win is worth one more (0), doubled (1) or neither (2).
        var selfDrawnExtra = Number("tumoMutiple", Flag("tumoAddOne", false) ? 0 : 1);
        var selfDrawn = SelfDrawn;
        if (Family == Family.Blood)
            selfDrawn = selfDrawnExtra == 1 ? 2 : 0;
        // The crazy games keep their factor under the name of the blood games' flag.
        if (Family == Family.Crazy)
            selfDrawn = Math.Max(1, Number("tumoAddOne", 2));

        return this with
        {
            Seats = Type == TypeTwo ? 2 : Math.Clamp(Number("playerNum", Seats), 2, 4),
            Kinds = tiles,
            Wild = wild,
            DiscardWins = discards,
            CanRobKongs = Flag("canWinByRobKong", CanRobKongs),
            OrphansRobConcealedKongs = Flag("anKangRobKong", false),
            WaitingOnAllCannotRob = Flag("tingAllCannotRobKong", false),
            PassedWinBlocks = Flag("cancelHu", PassedWinBlocks),
            PassedPongBlocks = Flag("cancelPon", false),
            WinCannotBePassed = Flag("forceWin", false),
            NoPongInLastTurns = Flag("lastRoundCantPon", false),
            ChickenWins = Flag("chickenWin", ChickenWins),
            LowestWin = Number("mutiCanHu", 0),
            LowestDiscardWin = Number("ronWinLowestScore", 0),
            TenWinsOnDiscards = Flag("tenMutiCanWin", false),
            LoneWildWinsOnAll = Flag("twelveGroundGhostWin", LoneWildWinsOnAll),

            FansAddUp = Flag("fanComb", false),
            SevenPairs = Number("sevenPairsMultiple", SevenPairs),
            NoWild = Number("noneGhostMultiple", NoWild),
            AfterKong = Number("winAfterKongMultiple", AfterKong),
            LastTile = Number("lasLtTileWinMultiple", Number("lastTileWinMultiple", LastTile)),
            RobbedKong = Number("robKongWinMultiple", RobbedKong),
            SelfDrawn = selfDrawn,
            SetAsidePoint = Type == TypeHongZhong ? Number("redDragonPoint", SetAsidePoint) : Number("flowerScore", SetAsidePoint),
            KeptDealPoints = Flag("higherAndHigher", false),
            KeptDealIgnoresFirst = Flag("higherIgnoreFirst", false),
            MaxWin = Number("maxWinFen", Number("maxWin", MaxWin)),
            PassedWinLimit = Type == TYPE_GUOHU100 ? Number("guoHuLimit", PassedWinLimit) : 0,

            SelfDrawnAddsOne = Family == Family.Blood && selfDrawnExtra == 0,
            // 0 counts such a win as self-drawn, 1 as won on a discard.
            FeederPaysKongWin = Family == Family.Blood && Number("pointBar", 0) == 1,
            ConcealedHand = Flag("menQing", ConcealedHand),
            EndsEverywhere = Flag("daiYaojiu", EndsEverywhere),
            NoEnds = Flag("duanYaojiu", NoEnds),
            Generals = Flag("jiangDui", Generals),
            FirstTurnWins = Flag("skyLand", FirstTurnWins),
            ChangeThree = Flag("changeCard", ChangeThree),
            KongsFollowTheirDiscard = Flag("callForwarding", KongsFollowTheirDiscard),
            PigPoint = Number("flowerPigFan", PigPoint),
            OpenHand = Number("mingPai", OpenHand),
            NoShuffle = Flag("noShuffle", NoShuffle),

            KongsStayWhenDrawn = Flag("drawnWithKong", KongsStayWhenDrawn),
            FollowDealer = Flag("followDealer", FollowDealer) && Type is not (TypeTwo or TypeHuiZhouZhuangGuiPai),
            KongBloomContract = Flag("kongBombContract", false),
            RobbedKongContract = Flag("robKongContract", RobbedKongContract),
            TwelveTilesContract =
                Flag("twelveGroundContract", false) || Flag("highMutiContract", false) || Flag("twelveGroundMinMulti", false),
            // The form's "high" patterns are those worth 8 or more.
            TwelveTilesFrom = Flag("highMutiContract", false) ? 8 : Number("twelveGroundMinMulti", 0),
            Horses = OverlayHorses(Number, Flag),
            TenReadyPaysNothing = Flag("tenMutiRelief", false),
            OrphansReadyPaysNothing = Flag("shiSanYaoTingRlief", false),

            // The first dealer is drawn (1) or the room's owner (2); then the deal goes round (1) or to the winner (2).
            OwnerDealsFirst = Number("confirmDealer", 1) == 2,
            DealPasses = Number("roundDealer", 2) == 1,
        };
    }

    HorseRule OverlayHorses(Func<string, int, int> number, Func<string, bool, bool> flag)
    {
        var horses = Horses with
        {
            Count = Math.Clamp(number("horseNum", Horses.Count), 0, 8),
            Numeric = flag("numbericHorse", false),
            ExtraAfterKong = number("kongAddHorse", flag("winAfterKongAddHorse", false) ? 1 : 0),
            RobbedKongDoubles = flag("robKongOpenHorse", false),
            FirstTurnDoubles = flag("skyLandAddHorse", false),
        };
        if (IsFriendRoom)
        {
            var kind = number("buyHorseType", 2); // 1 none, 2 at every win, 3 at self-drawn wins, 4 the dealer's
            horses = horses with
            {
                Owners = kind == 1 && !horses.Numeric ? HorseOwners.None : HorseOwners.Row,
                SelfDrawnOnly = kind == 3,
                DealerOwns = kind == 4,
                FromWall = flag("horseRule", false),
                HitPoints = flag("horseDiFen", true) ? 0 : number("deadHorseScore", 1),
                KongsFollow = flag("horseKong", false),
            };
        }
        return horses.Count == 0 && !horses.Numeric ? horses with { Owners = HorseOwners.None } : horses;
    }
}
