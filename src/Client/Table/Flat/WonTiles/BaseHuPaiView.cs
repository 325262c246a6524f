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
        var item = NewRiverCard(info);
        if (isAni)
            AddPaoEffect(item);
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
        App.DisplayUtils.RemoveAllChild(rowOne);
        App.DisplayUtils.RemoveAllChild(huPaiBg);
    }

    protected abstract void Place(Transform tile, int place);

    void AddPaoEffect(BaseHuPaiCardItem item)
    {
        if (Transform.Parent is not { } parent)
            return;
        if (FlatEffect.PlayOnce("ScmjCardHuEff", parent, parent.ToLocal(item.Transform.Position) + new Vector3(0, 120, 0), 1.42f) != null)
            App.AudioManager.PlaySound(AudioPath.SCMJ_GANFENG);
        AddSequence(Stage.Tweens.Sequence().AppendInterval(EffectTime).AppendCallback(Settle));

        void Settle()
        {
            item.Object.SetActive(GameUtils.IsAreaScMj());
            item.cardBgGroup.Object.SetActive(item.Object.ActiveSelf);
        }
    }
}
