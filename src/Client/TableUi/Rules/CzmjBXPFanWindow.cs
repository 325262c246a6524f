/*
 * Puts a proposed pattern for the player's dealt hand above the pattern list that the base class
 * builds. Open places the panel one width to the right and asks for the CardHelper table; only
 * when that arrives are the proposal drawn and InitList called, which fills the list and slides
 * the panel in. The proposal's tiles are laid along a running x, and where the core tiles end
 * decides where the rest begins.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The pattern list of the no-shuffle type, below the pattern that the dealt hand is nearest to.</summary>
public sealed class CzmjBXPFanWindow : FanListWindow
{
    const float TileWidth = 41.6f,
        SpacerWidth = 10,
        CoreMargin = 8;

    public Text ProposalFanTxt = null!,
        FanDes = null!;
    public Transform Cards = null!,
        CoreCardBg = null!,
        OtherCardTxt = null!;
    public SceneObject proposal = null!;
    public Template proposalTileTemplate = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        App.DisplayUtils.SetLocalPosX(Group, PanelWidth);
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.CardHelper,
            _ =>
            {
                // The table may arrive after the window is gone, and its objects must not be
                // touched then.
                if (!this.IsAlive())
                    return;
                ShowProposal();
                InitList();
            }
        );
    }

    void ShowProposal()
    {
        // A hand is looked up only in TYPE_CRAZYMJ_BUXIPAI; elsewhere, or with no hand for this
        // player, the id becomes 0.
        var hand = curGameType == GameType.TYPE_CRAZYMJ_BUXIPAI ? Model?.handCardMap?.GetValueOrDefault(GameContext.Uid) : null;
        var entry = EntryOf(hand?.CardId ?? 0) ?? EntryOf(0); // 0 is the advice for any hand
        proposal.SetActive(entry != null);
        ProposalFanTxt.Value = $"建议番型：{HighlightedOnDark(entry.Text("fanName"))}";
        FanDes.Value = $"番型说明：{entry.Text("desc")}";
        App.DisplayUtils.RemoveAllChild(Cards);
        var core = AddTiles(entry.Text("coreCards"), 0);
        CoreCardBg.Object.SetActive(core > 0);
        OtherCardTxt.Object.SetActive(core > 0);
        CoreCardBg.Width = core + CoreMargin;
        OtherCardTxt.AnchoredPosition = OtherCardTxt.AnchoredPosition with { X = Cards.AnchoredPosition.X + core + SpacerWidth };
        AddTiles(entry.Text("otherCards"), core > 0 ? core + SpacerWidth : 0);
    }

    static JsonNode? EntryOf(int id) => ConfigCenter.Instance.GetConfigByNameId(ConfigConst.CardHelper, id);

    /// <summary>Lays tiles from <paramref name="x"/> on, and returns where they end.</summary>
    float AddTiles(string cards, float x)
    {
        foreach (var cid in RuleCardGroup.Parse(cards))
        {
            if (cid != 0)
            {
                var tile = proposalTileTemplate.Instantiate<FrontOpenCard>(Cards);
                tile.SetGhostFlag(TileKind.IsFlower(cid), true);
                tile.SetCardInfo(new() { Cid = cid });
                tile.Transform.AnchoredPosition = new(x + TileWidth / 2, 0);
            }
            // A tile is anchored at its centre, a gap only moves x on. "11,0,12" from 0 puts tiles
            // at 20.8 and 72.4 and returns 93.2.
            x += cid == 0 ? SpacerWidth : TileWidth;
        }
        return x;
    }
}
