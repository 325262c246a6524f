/*
 * Adds the horses to a round result whose rows are already filled. ShowRound calls ShowHorses
 * last, because it needs info and myUid and appends to each row's Detail, which Fill assigns. The
 * tiles are laid out first and then counted, and the count and the game decide between the inline
 * group and the button. A numeric draw takes a path of its own and stays inline.
 */
using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>The round's horses below the rows, or a button to the reveal where they are too many.</summary>
public sealed partial class RoundResultWindow
{
    const float HorsePitch = 52;
    const int MostHorsesInLine = 8;

    public Image MaPaiImg = null!;
    public SceneObject horseGroup = null!,
        horseBtn = null!;
    public Transform horseItems = null!,
        horseFrameItems = null!;
    public Template horseTemplate = null!,
        hitTemplate = null!,
        missTemplate = null!;

    void ShowHorses()
    {
        var birds = Category == GameType.TypeZhuanZhuan;
        MaPaiImg.Sprite = birds ? "niaopai" : "result_pic_mp";
        App.DisplayUtils.RemoveAllChild(horseItems);
        App.DisplayUtils.RemoveAllChild(horseFrameItems);
        var horses = info.EndType == (int)EndType.WallEmpty ? HorseDraw.None : HorseDraw.Of(info, birds, myUid);
        if (horses.IsNumeric)
        {
            ShowNumbericHorse(horses);
            return;
        }
        // Owners without a hit, or without a row here, add nothing. Birds report the tiles that
        // hit, other games the owner's Count.
        foreach (var owner in horses.Owners)
            if (owner.Count > 0 && RowOf(owner.Uid) is { } row)
                row.Detail += birds ? $"中鸟x{owner.HitTiles}" : $"马中赢家x{owner.Count}";
        for (var i = 0; i < horses.Tiles.Count; i++)
            AddHorse(horses.Tiles[i], i * HorsePitch);

        var alwaysByButton = Category is GameType.TypeJiHu or GameType.TypeShaoGuan or GameType.TypeQingYuan100 or GameType.TypeHongZhongMj;
        var count = CountHorseCardRootsOnItems(horseItems);
        // Eight tiles still fit in the line; the ninth moves them behind the button. The listed
        // games use the button from the first tile.
        var byButton = count > MostHorsesInLine || alwaysByButton;
        horseBtn.SetActive(count > 0 && byButton);
        horseGroup.SetActive(count > 0 && !byButton);
    }

    /// <summary>One tile, whose rank is the winner's number of hits.</summary>
    void ShowNumbericHorse(HorseDraw horse)
    {
        // A numeric draw must hold at least one owner and one tile, as both are read without a
        // check.
        var winner = horse.Owners[0];
        RowOf(winner.Uid)?.Detail += $"马中赢家x{winner.Count}";
        AddHorse(horse.Tiles[0], 0);
        horseBtn.SetActive(false);
        horseGroup.SetActive(true);
    }

    /// <summary>The tiles in a container, without the hit animations that lie between them.</summary>
    static int CountHorseCardRootsOnItems(Transform horseItemsRoot) =>
        Enumerable.Range(0, horseItemsRoot.ChildCount).Count(i => horseItemsRoot.Child(i).Object.GetComponent<BaseOpenCard>() != null);

    void AddHorse(HorseDraw.Tile horse, float x)
    {
        // A hit's marker is created before its tile and so precedes it among the children of
        // horseItems. A miss's frame goes into a container of its own.
        if (horse.IsHit)
            hitTemplate.Instantiate(horseItems).Transform.LocalPosition = new Vector3(x, 0, 0);
        else
            missTemplate.Instantiate(horseFrameItems).Transform.LocalPosition = new Vector3(x, 5, 0);
        var tile = horseTemplate.Instantiate<BaseOpenCard>(horseItems);
        tile.Transform.LocalPosition = new Vector3(x, 0, 0);
        tile.SetCardInfo(GameUtils.ChangeToHandCardInfo(horse.Item)!, true, 0);
        tile.SetGhostFlag(false, true);
    }

    /// <summary>
    /// The true marks a review: the reveal then shows its close button and does not go on to open
    /// the result.
    /// </summary>
    void OpenHorseView() => App.WindowManager.Open(WindowConst.RoundKaiMa, data, true);
}
