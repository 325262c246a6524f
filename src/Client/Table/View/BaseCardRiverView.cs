using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>The list of a seat's discards, with claims and highlights. Subclasses lay the tiles out.</summary>
public abstract class BaseCardRiverView : BaseBehaviour
{
    const float PaoTime = 2;

    readonly List<BaseRiverItem> riverCardList = [];
    Sequence? paoEffectSeq;

    /// <summary>The kind that the player has raised.</summary>
    int raised;

    public Direction direction;

    public IReadOnlyList<BaseRiverItem> GetRiverCardList() => riverCardList;

    public BaseRiverItem? GetLastCard() => riverCardList.Count > 0 ? riverCardList[^1] : null;

    public BaseRiverItem? GetRiverCard(Bean_Card_RiverCardInfo info) => riverCardList.Find(item => item.CardInfo.Sid == info.Sid);

    public int GetSameCardNum(int cid) => riverCardList.Count(item => item.CardInfo.Cid == cid);

    /// <param name="info">The tile.</param>
    /// <param name="apart">It is no discard but the tile turned up for the wild tiles, which comes first and lies beside the rivers.</param>
    public BaseRiverItem NewRiverCard(Bean_Card_RiverCardInfo info, bool apart = false)
    {
        var item = AddRiverCardItem(info, riverCardList.Count, apart && riverCardList.Count == 0);
        item.Refresh();
        item.SetSelect(info.Cid == raised);
        riverCardList.Add(item);
        return item;
    }

    /// <summary>
    /// Removes a claimed tile; later tiles move back one place. A claim always takes the latest discard, whatever tile it names.
    /// </summary>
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

    /// <summary>The tile that the dealt-in effect plays on: the last one.</summary>
    public SceneObject? GetPaoObj() => GetLastCard()?.Object;

    /// <summary>Where a flat dealt-in effect goes, in canvas units.</summary>
    public abstract Vector3 GetPaoPos(Transform target, SceneObject paoCard);

    /// <summary>Cancels the pending removal of a dealt-in tile.</summary>
    public void ClearPaoEffect()
    {
        paoEffectSeq?.Kill();
        paoEffectSeq = null;
    }

    /// <summary>The last discard has dealt in: it leaves the river.</summary>
    /// <param name="needEffect">Only after an effect; otherwise at once.</param>
    public void AddPaoEffect(bool needEffect)
    {
        ClearPaoEffect();
        if (!needEffect)
        {
            Remove();
            return;
        }
        if (GetPaoObj() is not { } paoCard)
            return;
        ShowPaoEffect(paoCard);
        paoEffectSeq = Stage.Tweens.Sequence().AppendInterval(PaoTime).AppendCallback(Remove);
        AddSequence(paoEffectSeq);

        void Remove()
        {
            Log.Debug($"BaseRiverView3D.RemoveFromCardRiver() : dirction : {direction}");
            App.ViewManager.GetView<GameView>(ViewConst.Game)?.RemoveFromCardRiver(direction, 1);
        }
    }

    /// <summary>Also cancels a pending removal, which would otherwise take a tile from the next round's river.</summary>
    public void Clear()
    {
        ClearPaoEffect();
        foreach (var item in riverCardList)
            item.Leave();
        riverCardList.Clear();
        raised = 0;
    }

    protected abstract BaseRiverItem AddRiverCardItem(Bean_Card_RiverCardInfo info, int index, bool apart);

    protected abstract void ShowPaoEffect(SceneObject paoCard);
}
