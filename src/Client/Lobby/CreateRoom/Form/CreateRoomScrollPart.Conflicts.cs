using System.Numerics;
using static Lumora.Client.Lobby.RuleType;
using static Protocol.YakuType;

namespace Lumora.Client.Lobby;

/// <summary>What one option does to others: it disables them, or rearranges the patterns.</summary>
public sealed partial class CreateRoomScrollPart
{
    /// <summary>
    /// While the source has the value, the targets (keys of options, and patterns) are disabled. If two rules share a target, the later
    /// one wins.
    /// </summary>
    static readonly (string Source, int Value, object[] Targets)[] conflicts =
    [
        (OpenGhostType, 1, [SiGuiHu, NoneGhostMultiple]),
        (CanWinByRobKong, 0, [RobKongContract, RobKongWinMultiple]),
        (HasHonors, 0, [HunPeng, HunYiShe, XiaoSiXi, DaSiXi, HunYaoJiu, ZiYiSe]),
        (PlayerNum, 2, [FollowDealer]),
        (HasHonors, 0, [XiaoSanYuan, DaSanYuan]),
        (BuyHorseType, 1, [HorseKong]),
        (NumericHorse, 1, [HorseKong]),
        (HasHonors, 0, [ShiSanYao]),
        (RonWin, 0, [ChickenCantRonwin, CancelHu, SmallWin, ForceWin]),
        (
            SmallWin,
            1,
            [
                SiGuiHu,
                PengHu,
                HunYiShe,
                QiXiaoDui,
                QingYiShe,
                HunPeng,
                HaoHuaQiXiaoDui,
                XiaoSanYuan,
                XiaoSiXi,
                QingPeng,
                HunYaoJiu,
                DaSanYuan,
                DaSiXi,
                ZiYiSe,
                QingYaoJiu,
                ShuangHaoHuaQiXiaoDui,
                SanHaoHuaQiXiaoDui,
                ShiBaLuoHan,
                ShiSanYao,
            ]
        ),
        (HorseNum, 0, [RuleType.HorseRule]),
        (TwelveGroundContract, 1, [HighMutiContract]),
        (HighMutiContract, 1, [TwelveGroundContract]),
        (RonWinLowestScore, 0, [ChickenCantRonwin, CancelHu, SmallWin, ForceWin]),
        (HigherAndHigher, 0, [HigherIgnoreFirst]),
        (horseDiFen, 1, [deadHorseScore]),
        (BuyHorseType, 1, [horseDiFen, deadHorseScore, RuleType.HorseRule]),
        (BuyHorseType, 1, [SkyLandAddHorse, RobKongOpenHorse, KongAddHorse, WinAfterKongAddHorse]),
        (CanWinByRobKong, 0, [TingAllCannotRobKong]),
    ];

    static readonly YakuType[] honourFans = [HunYiShe, HunPeng, XiaoSiXi, HunYaoJiu, DaSiXi, ZiYiSe, XiaoSanYuan, DaSanYuan, ShiSanYao];

    /// <summary>The patterns that remain, in this order, when patterns add up.</summary>
    static readonly List<YakuType> ChaoShanFanCombs =
    [
        JiHu,
        PingHu,
        PengHu,
        HunYiShe,
        QiXiaoDui,
        QingYiShe,
        HaoHuaQiXiaoDui,
        HunYaoJiu,
        XiaoSanYuan,
        XiaoSiXi,
        DaSanYuan,
        QingYaoJiu,
        ZiYiSe,
        DaSiXi,
        TianHu,
        DiHu,
        ShiSanYao,
        ShuangHaoHuaQiXiaoDui,
        SanHaoHuaQiXiaoDui,
        ShiBaLuoHan,
    ];

    readonly List<CreateRoomCheckBox> ChaoShanBoxs = [];

    void InitConflict()
    {
        foreach (var (source, value, targets) in conflicts)
        foreach (var target in targets)
            Wire(source, value, target);
        if (gameType == GameType.Type100)
            Wire(OpenGhostType, 1, ShiSanYao);
        if (gameType == GameType.TypeChaoShan)
            Wire(TwoRoomCard, 1, HasHonors);

        void Wire(string source, int value, object target)
        {
            if (GetConfig(target is YakuType pattern ? PatternKey(pattern) : (string)target) is { } blocked)
                GetConfig(source)?.SetConflictConfig(blocked, [value]);
        }
    }

    /// <summary>The key of a pattern's option is its number.</summary>
    static string PatternKey(YakuType pattern) => $"{(int)pattern}";

    /// <summary>Two options disable the honour patterns; neither may enable them while the other still objects.</summary>
    void InitMultiConflict()
    {
        if (GetConfig(HasHonors) is { } honours && GetConfig(SmallWin) is { } smallWin)
            foreach (var fan in honourFans)
                GetConfig(PatternKey(fan))?.SetCheckList([honours, smallWin], [0, 1]);
    }

    /// <summary>Shows the patterns that count, two in a row, and moves everything below them to follow.</summary>
    void onFanComb(int value)
    {
        if (ChaoShanBoxs.Count == 0)
            return;
        var first = ChaoShanBoxs[0].Transform.AnchoredPosition;
        var below = first.Y;
        for (var i = 0; i < ChaoShanBoxs.Count; i++)
        {
            var box = ChaoShanBoxs[i];
            var cell = value == 0 ? i : ChaoShanFanCombs.IndexOf((YakuType)int.Parse(box.GetSource()));
            box.Object.SetActive(cell >= 0);
            if (cell < 0)
                continue;
            box.Transform.AnchoredPosition = first + new Vector2(cell % 2 * FanColumnWidth, -(cell / 2) * gapY);
            below = box.Transform.AnchoredPosition.Y - gapY;
        }

        var next = ChaoShanBoxs[^1].Transform.SiblingIndex + 1;
        if (next >= Transform.ChildCount)
            return;
        var shift = below - Transform.Child(next).AnchoredPosition.Y;
        for (var i = next; i < Transform.ChildCount; i++)
            Transform.Child(i).AnchoredPosition += new Vector2(0, shift);
        nowPosY += shift;
        minTitlePos += shift;
        HeightChanged?.Invoke();
    }
}
