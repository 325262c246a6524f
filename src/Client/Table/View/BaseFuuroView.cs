namespace Lumora.Client.Table;

/// <summary>The area where one seat's melds lie, on the flat table or the 3D one.</summary>
public abstract class BaseFuuroView : BaseBehaviour
{
    protected readonly List<BaseFuuroItem> fuuroList = [];

    /// <summary>The template of one meld. The 3D table builds its melds without one.</summary>
    public Template? fuuroPrefab;
    public Direction direction;

    public IReadOnlyList<BaseFuuroItem> FuuroList => fuuroList;

    /// <summary>Shows a meld. An added kong takes the place of its pong.</summary>
    /// <param name="fuuro">The meld.</param>
    /// <param name="isNeedAction">Animate it as a new meld.</param>
    public virtual void NewFuuro(Bean_Card_FuuroCardInfo fuuro, bool isNeedAction)
    {
        using var sample = PerformanceUtils.StartSampler("BaseFuuroView_NewFuuro");
        var place = PlaceOfPong(fuuro);
        if (place < 0)
        {
            AddFuuro(fuuro, isNeedAction);
            return;
        }
        fuuroList[place].SetFuuroInfo(fuuro, isNeedAction, 0, showInResult: false);
        if (isNeedAction)
            AddKaKongAction(fuuroList[place].Object, fuuro);
    }

    public abstract void AddFuuro(Bean_Card_FuuroCardInfo fuuro, bool isNeedAction);

    /// <summary>Animates the tile that turns a pong into a kong; only the 3D table does.</summary>
    public virtual void AddKaKongAction(SceneObject item, Bean_Card_FuuroCardInfo fuuro) { }

    /// <summary>The fourth tile of an added kong was robbed for a win; only the 3D table takes it away.</summary>
    public virtual void HideKaKongCard(int cid) { }

    /// <summary>Highlights the pongs of the raised tile's kind, and of the kinds in <paramref name="cids"/>.</summary>
    public void SetSelectCardMask(Bean_Card_HandCardInfo? cardInfo, int[]? cids = null)
    {
        foreach (var group in fuuroList)
            group.SetMaskVisible(
                group.fuuroInfo is { Type: (int)FuuroType.Pong, CardList: [var first, ..] }
                    && (first.Cid == cardInfo?.Cid || CheckHasCid(cids, first.Cid))
            );
    }

    public static bool CheckHasCid(int[]? cids, int cid) => cids != null && cids.Contains(cid);

    public virtual void Clear()
    {
        App.DisplayUtils.RemoveAllChild(Transform);
        fuuroList.Clear();
    }

    /// <summary>The place of the pong that an added kong extends; -1 for any other meld, and without such a pong.</summary>
    protected int PlaceOfPong(Bean_Card_FuuroCardInfo fuuro) =>
        fuuro is { Type: (int)FuuroType.KaKong, CardList: [var first, ..] }
            ? fuuroList.FindLastIndex(group => group.IsPongOf(first.Cid))
            : -1;

    /// <summary>Builds a flat meld from the template, after those that are there.</summary>
    protected Transform AppendGroup(Bean_Card_FuuroCardInfo fuuro, bool isNeedAction, int index)
    {
        var template = fuuroPrefab ?? throw new InvalidOperationException($"{Object} needs a fuuroPrefab");
        var group = template.Instantiate<BaseFuuroItem>(Transform);
        group.SetFuuroInfo(fuuro, isNeedAction, index, showInResult: false);
        fuuroList.Add(group);
        return group.Transform;
    }
}
