using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>A seat's row of won tiles on the flat table. The fifteenth starts over at the first place.</summary>
public abstract class BaseHuPaiView : BaseBehaviour, IWonTileRow
{
    public const int MAX_LIE = 14;
    const float EffectTime = 2;

    public Template riverCardPrefab = null!;
    public Transform huPaiBg = null!,
        rowOne = null!;
    public Direction direction;

    readonly List<BaseHuPaiCardItem> riverCardList = [];

    public int HuPaiNum => riverCardList.Count;

    public void NewOpenCards(Bean_Card_RiverCardInfo info, bool isAni)
    {
        NewRiverCard(info);
        if (isAni)
            AddPaoEffect();
    }

    /// <summary>Starts an empty row whose backgrounds have the scale of its tiles.</summary>
    [CalledByPatches]
    public void Open(object?[] datas)
    {
        Clear();
        huPaiBg.LocalScale = rowOne.LocalScale with { Z = 1 };
    }

    public BaseHuPaiCardItem NewRiverCard(Bean_Card_RiverCardInfo cardInfo)
    {
        var item = riverCardPrefab.Instantiate<BaseHuPaiCardItem>(rowOne);
        item.SetCardInfo(cardInfo, HuPaiNum % MAX_LIE, false);
        Place(item.Transform, item.index);
        item.cardBgGroup.SetParent(huPaiBg);
        (item.cardBgGroup.LocalPosition, item.cardBgGroup.LocalScale) = (item.Transform.LocalPosition, item.Transform.LocalScale);
        riverCardList.Add(item);
        return item;
    }

    public void Clear()
    {
        ClearSequences();
        riverCardList.Clear();
        RecycleRow(rowOne);
        RecycleRow(huPaiBg);
    }

    static void RecycleRow(Transform row) => App.DisplayUtils.RemoveAllChild(row);

    protected abstract void Place(Transform tile, int place);

    /// <summary>Plays the win effect on the last tile and returns that tile; null for an empty row.</summary>
    public BaseHuPaiCardItem? AddPaoEffect()
    {
        if (riverCardList is not [.., var item] || Transform.Parent is not { } parent)
            return null;
        if (FlatEffect.PlayOnce("ScmjCardHuEff", parent, parent.ToLocal(item.Transform.Position) + new Vector3(0, 120, 0), 1.42f) != null)
            App.AudioManager.PlaySound(AudioPath.SCMJ_GANFENG);
        AddSequence(Stage.Tweens.Sequence().AppendInterval(EffectTime).AppendCallback(Settle));
        return item;

        // Sichuan rounds go on, and the tiles won so far stay in view. Elsewhere the tile shows only with the effect.
        void Settle()
        {
            item.Object.SetActive(GameUtils.IsAreaScMj());
            item.cardBgGroup.Object.SetActive(item.Object.ActiveSelf);
        }
    }
}
