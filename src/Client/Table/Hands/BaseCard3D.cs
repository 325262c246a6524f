using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Client.Table;

/// <summary>
/// One tile of the 3D table, whether in the wall, a hand, a river, a meld or held by an arm. Pooled by <see cref="CardManager"/>; its
/// marks come from their own pools on first use and return with it.
/// </summary>
public sealed class BaseCard3D : Component, ITingCard, IFrontCard
{
    TileModel model = null!;
    Bean_Card_HandCardInfo? cardInfo;
    GhostTag? ghostObj;
    TingArrow? tingArrow;
    TingFan? tingFan;
    TileLight? light;
    BaseCard3D_FireEffect? fire;
    bool isMaskBg,
        isSelected,
        isMissing;

    /// <summary>The tile is in the pool.</summary>
    internal bool Parked { get; set; }

    protected override void OnCreate() => model = Object.AddComponent<TileModel>();

    // ---- the face ----

    public void SetCardInfo(Bean_Card_HandCardInfo? info)
    {
        cardInfo = info;
        Refresh();
    }

    public void SetCardInfo(Bean_Card_RiverCardInfo info) => SetCardInfo(GameUtils.ChangeToHandCardInfo(info));

    [CalledByPatches]
    public void SetCardInfo(Bean_Card_CardInfo info) => SetCardInfo(GameUtils.ChangeToHandCardInfo(info));

    public void Refresh()
    {
        SetMeshByCid(GetCardCid());
        CheckGhostFlag();
    }

    /// <summary>Sets only the face, without a tile record. An unknown kind stays blank.</summary>
    public void SetMeshByCid(int cid)
    {
        if (cid != model.Card)
            model.Card = TileFace.Cell(cid) == TileFace.Blank ? 0 : App.AdornManager.GetMahjongMesh(cid).Card;
    }

    /// <summary>The number of its picture; 0 is a blank face.</summary>
    public int Face
    {
        get => model.Card;
        set => model.Card = value;
    }

    /// <summary>0 to 1: the gold edge of the last discard.</summary>
    [CalledByPatches]
    public float Edge
    {
        get => model.Edge;
        set => model.Edge = value;
    }

    /// <summary>The tile is in the air: held by an arm, or falling.</summary>
    public bool Held
    {
        set => model.Held = value;
    }

    /// <summary>A moving tile gets no baked shadows. Dimmed, an upper one is as bright as it was at rest.</summary>
    public bool Dim
    {
        set => model.Tint = value ? new(211, 211, 211) : SKColors.White;
    }

    /// <summary>0 to 1: how far the tile is from its row in the local hand.</summary>
    public float Away
    {
        set => model.Away = value;
    }

    public Bean_Card_HandCardInfo? GetCardInfo() => cardInfo;

    public int GetCardCid() => cardInfo?.Cid ?? 0;

    public SceneObject? GetObject() => Object.IsAlive() ? Object : null;

    /// <summary>Sets the layer of the tile and of its marks.</summary>
    public void SetLayer(int layer) => App.DisplayUtils.SetLayerRecusively(Object, layer);

    // ---- its colour ----

    public void MaskCard(bool flag)
    {
        isMaskBg = flag;
        UpdateTint();
    }

    public bool GetIsMask() => isMaskBg;

    /// <summary>Highlights the tile as being of the raised tile's kind.</summary>
    public void SetSelect(bool flag)
    {
        isSelected = flag;
        UpdateTint();
    }

    void UpdateTint() =>
        CardManager.SetCardMaterial(
            model,
            isMaskBg ? MahjongCardMaterialType.MaskColor
                : isSelected ? MahjongCardMaterialType.ChangeColor
                : MahjongCardMaterialType.Default
        );

    // ---- marks and effects ----

    /// <summary>Shows the corner mark of a wild tile (not while the wild tile is being revealed) or of the missing suit.</summary>
    public void CheckGhostFlag()
    {
        var marked =
            isMissing || GameUtils.showFrontHandGhost && TableNow.Model?.wallInfo is { } wall && wall.GhostList.Contains(GetCardCid());
        if (!marked)
        {
            HideGhostFlag();
            return;
        }
        ghostObj ??= Hang(CardManager.Instance.BuildGhostFlag());
        ghostObj.Object.SetActive(true);
        ghostObj.Show(isMissing);
    }

    /// <summary>Marks a tile of the missing suit, which must be discarded first.</summary>
    public void SetMissing(bool flag)
    {
        if (flag == isMissing)
            return;
        isMissing = flag;
        CheckGhostFlag();
    }

    public void HideGhostFlag() => ghostObj?.Object.SetActive(false);

    public void SetTingArrowKind(BestChoose type)
    {
        (tingArrow ??= Hang(CardManager.Instance.BuildTingArrow())).SetTingArrowKind(type);
        tingFan?.PlaceAbove(tingArrow);
    }

    public void SetTingArrowVisible(bool visible)
    {
        using var sample = PerformanceUtils.StartSampler(nameof(SetTingArrowVisible));
        if (visible && tingArrow == null)
            SetTingArrowKind(BestChoose.NORMAL);
        tingArrow?.Object.SetActive(visible);
        if (!visible)
            SetTingFanVisible(false);
    }

    public bool ShowsTingArrow => tingArrow is { Object.ActiveSelf: true };

    public void SetTingFanKind(int fan)
    {
        using var sample = PerformanceUtils.StartSampler(nameof(SetTingFanKind));
        (tingFan ??= Hang(CardManager.Instance.BuildTingFan())).SetTingFanData(fan);
        tingFan.PlaceAbove(tingArrow);
    }

    public void SetTingFanVisible(bool visible)
    {
        using var sample = PerformanceUtils.StartSampler(nameof(SetTingFanVisible));
        if (visible && tingFan == null)
            SetTingFanKind(0);
        tingFan?.Object.SetActive(visible);
    }

    [CalledByPatches]
    public void SetLightVisible(bool visible)
    {
        if (visible && light == null)
        {
            light = CardManager.Instance.BuildLight();
            light.Transform.SetParent(Transform);
            light.Transform.LocalPosition = new(0, 0, -0.02f);
            App.DisplayUtils.SetLayerRecusively(light.Object, Object.Layer);
        }
        light?.Object.SetActive(visible);
    }

    /// <summary>Lights or puts out the flames of an open hand.</summary>
    public void SetFire(bool burns)
    {
        if (burns)
            (fire ??= Object.AddComponent<BaseCard3D_FireEffect>()).ShowFire();
        else
            fire?.DestroyFire();
    }

    T Hang<T>(T mark)
        where T : TileMark
    {
        mark.Transform.SetParent(Transform);
        mark.Place();
        App.DisplayUtils.SetLayerRecusively(mark.Object, Object.Layer);
        return mark;
    }

    /// <summary>Resets the tile for the pool.</summary>
    public void Clear()
    {
        var pools = CardManager.Instance;
        pools.RecycleGhostFlag(ghostObj);
        pools.RecycleTingArrow(tingArrow);
        pools.RecycleTingFan(tingFan);
        pools.RecycleLight(light);
        (ghostObj, tingArrow, tingFan, light, cardInfo) = (null, null, null, null, null);
        (isMaskBg, isSelected, isMissing) = (false, false, false);
        SetFire(false);
        Edge = 0;
        model.Card = 0;
        model.Tint = CardManager.GetCardMat()!.Tint;
    }
}
