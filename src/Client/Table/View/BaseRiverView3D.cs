using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>A discarded tile in its river.</summary>
public sealed class BaseRiverItem(BaseCard3D card, Bean_Card_RiverCardInfo info)
{
    public BaseCard3D Card { get; } = card;
    public SceneObject Object => Card.Object;
    public Bean_Card_RiverCardInfo CardInfo { get; private set; } = info;

    public void SetCardInfo(Bean_Card_RiverCardInfo info)
    {
        CardInfo = info;
        Card.SetMeshByCid(info.Cid);
    }

    public void SetSelect(bool value) => Card.SetSelect(value);

    /// <summary>Its tile has left the river, and may be anywhere by now.</summary>
    public bool IsGone { get; private set; }

    public void Leave()
    {
        IsGone = true;
        CardManager.Instance.RecycleCard3D(Card);
    }
}

/// <summary>What a seat has discarded, in rows before it; when the rows are full the next layer begins on top.</summary>
public sealed class BaseRiverView3D : BaseBehaviour
{
    const float PaoTime = 2;

    static readonly int[] rows = [6, 6, 9],
        longRows = [12, 12, 12];

    readonly List<BaseRiverItem> riverCardList = [];
    Sequence? paoEffectSeq;

    /// <summary>The kind that the player has raised.</summary>
    int raised;
    bool firstLiesApart;

    public Direction direction;

    public IReadOnlyList<BaseRiverItem> GetRiverCardList() => riverCardList;

    public BaseRiverItem? GetLastCard() => riverCardList.Count > 0 ? riverCardList[^1] : null;

    public BaseRiverItem? GetRiverCard(Bean_Card_RiverCardInfo info) => riverCardList.Find(item => item.CardInfo.Sid == info.Sid);

    public int GetSameCardNum(int cid) => riverCardList.Count(item => item.CardInfo.Cid == cid);

    /// <param name="info">The tile.</param>
    /// <param name="apart">It is no discard but the tile turned up for the wild tiles, which comes first and lies beside the rivers.</param>
    public BaseRiverItem NewRiverCard(Bean_Card_RiverCardInfo info, bool apart = false)
    {
        apart &= riverCardList.Count == 0;
        if (riverCardList.Count == 0)
            firstLiesApart = apart;
        var card = CardManager.Instance.BuildCard3d(true);
        card.Transform.SetParent(Transform);
        card.Transform.LocalRotation = GetCardRotation(apart ? Direction.Front : direction);
        card.Transform.LocalPosition = apart ? PlaceApart : GetCardPos(riverCardList.Count - (firstLiesApart ? 1 : 0));
        card.SetMeshByCid(info.Cid);
        card.SetLayer(LayerTag.Card);
        var item = new BaseRiverItem(card, info);
        item.SetSelect(info.Cid == raised);
        riverCardList.Add(item);
        return item;
    }

    /// <summary>Later tiles move one place back. A claim always takes the latest discard, whatever tile it names.</summary>
    public void RemoveRiverCard(int sid)
    {
        if (riverCardList.Count == 0)
            return;
        var at = riverCardList.FindLastIndex(item => item.CardInfo.Sid == sid);
        for (var i = at; i >= 0 && i < riverCardList.Count - 1; i++)
        {
            riverCardList[i].SetCardInfo(riverCardList[i + 1].CardInfo);
            riverCardList[i].SetSelect(riverCardList[i].CardInfo.Cid == raised);
        }
        riverCardList[^1].Leave();
        riverCardList.RemoveAt(riverCardList.Count - 1);
    }

    public void RemoveRiverCard()
    {
        if (GetLastCard() is { } last)
            RemoveRiverCard(last.CardInfo.Sid);
    }

    /// <summary>Marks the tiles of the kind that the player has raised.</summary>
    public void SetSelectCardMask(Bean_Card_HandCardInfo? info)
    {
        raised = info?.Cid ?? 0;
        foreach (var item in riverCardList)
            item.SetSelect(item.CardInfo.Cid == raised);
    }

    /// <summary>The last discard let another player win: it shines, and leaves the river.</summary>
    public void AddPaoEffect(bool needEffect)
    {
        paoEffectSeq?.Kill();
        if (!needEffect)
        {
            Remove();
            return;
        }
        if (GetLastCard() is not { } last)
            return;
        App.ViewManager.GetView<GameView3D>(ViewConst.Game)?.Add3DPaoEffect(last.Object.Transform.Position);
        paoEffectSeq = Stage.Tweens.Sequence().AppendInterval(PaoTime).AppendCallback(Remove);
        AddSequence(paoEffectSeq);

        void Remove() => App.ViewManager.GetView<GameView>(ViewConst.Game)?.RemoveFromCardRiver(direction, 1);
    }

    /// <summary>Also ends a removal that is still to come: it would take a tile of the next river.</summary>
    public void Clear()
    {
        paoEffectSeq?.Kill();
        foreach (var item in riverCardList)
            item.Leave();
        riverCardList.Clear();
        raised = 0;
    }

    /// <summary>The gap that no river reaches, opposite the words on the cloth.</summary>
    static Vector3 PlaceApart =>
        (GameUtils.GetPlayerCount() == 2 ? new Vector3(-0.5f, 0, 0) : new(-0.36f, 0, -0.5f)) with
        {
            Y = CardManager.GetCardSize(true).Z / 2,
        };

    static Vector3 GetCardRotation(Direction direction) =>
        new(
            270,
            0,
            direction switch
            {
                Direction.Right => 90,
                Direction.Left => 270,
                _ => 180,
            }
        );

    Vector3 GetCardPos(int index)
    {
        var size = CardManager.GetCardSize(true);
        var forTwo = GameUtils.GetPlayerCount() == 2;
        var lengths = forTwo ? longRows : rows;
        var (along, outward) = direction switch
        {
            Direction.Front => (-0.18f, 0.3114f),
            Direction.Top => (-0.175f, 0.292f),
            _ => (-0.1590363f, 0.2932068f),
        };
        if (forTwo)
            along = -size.X * (longRows[0] / 2f - 0.5f);
        var (layer, rest) = Math.DivRem(index, lengths.Sum());
        var row = 0;
        while (rest >= lengths[row])
            rest -= lengths[row++];
        return GameUtils.GetDirctionDelta(direction, along + size.X * rest, outward + size.Y * row) with { Y = (layer + 0.5f) * size.Z };
    }
}
