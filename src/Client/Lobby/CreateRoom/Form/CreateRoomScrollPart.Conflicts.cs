using System.Numerics;
using static Lumora.Client.Lobby.RuleType;
using static Protocol.YakuType;

namespace Lumora.Client.Lobby;

/// <summary>What one option does to others: it disables them, or rearranges the patterns.</summary>
public sealed partial class CreateRoomScrollPart
{
    /// <summary>While an option has the value, the patterns are disabled.</summary>
    static readonly (string Source, int Value, YakuType[] Patterns)[] patternConflicts =
    [
        (OpenGhostType, 1, [SiGuiHu]),
        (HasHonors, 0, [HunPeng, HunYiShe, XiaoSiXi, DaSiXi, HunYaoJiu, ZiYiSe, XiaoSanYuan, DaSanYuan, ShiSanYao]),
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

    /// <summary>Of several options that disable the same one, the one that changed last decides.</summary>
    void InitConflict()
    {
        foreach (var option in RoomOption.OfferedIn((int)gameType))
        foreach (var (source, value) in option.OffWhile)
            Wire(source, value, option.Key);
        foreach (var (source, value, patterns) in patternConflicts)
        foreach (var pattern in patterns)
            Wire(source, value, PatternKey(pattern));
        if (gameType == GameType.Type100)
            Wire(OpenGhostType, 1, PatternKey(ShiSanYao));

        void Wire(string source, int value, string target)
        {
            if (GetConfig(target) is { } blocked)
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
