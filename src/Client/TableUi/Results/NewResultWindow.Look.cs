/*
 * Chooses the sprites, fonts and colours of the result sheet from the outcome. The sheet and the
 * rows' seat colours and arrows follow the local player's result through myWin, while a row's
 * amount, font and name colour follow that row's own coins. LookOf gathers a row's choices into
 * one RowLook, including its horses from HorsesOf.
 */
namespace Lumora.Client.TableUi;

// The sheet and its rows are warm after a win and cool after a loss.
public sealed partial class NewResultWindow
{
    public Image resultBg = null!,
        bottomLine = null!;
    public Text fanText = null!,
        pressHintTxt = null!,
        changeDeskTxt = null!;

    /// <summary>
    /// A result of exactly 0 counts as a win here, so the sheet is then warm.
    /// </summary>
    bool myWin => myMoney >= 0;

    void ShowSheet()
    {
        resultBg.Sprite = myWin ? "bg_ying" : "bg_shu";
        pressHintTxt.Colour = Palette.Get(myWin ? "gold-200" : "jade-100");
        changeDeskTxt.Colour = Palette.Get(myWin ? "gold-800" : "jade-700");
        bottomLine.Sprite = myWin ? "line_h" : "line_lan";
    }

    protected override void ShowMultiple(CoinShare share)
    {
        fanText.Value = ResultRow.Times(share.FanNum);
        fanText.Colour = MultipleColour(share);
    }

    protected override RowLook LookOf(CoinShare share, bool own)
    {
        var is2Player = round.Shares.Count == 2;
        var (won, lost) = (share.Coins > 0, share.Coins < 0);
        var beans = GameUtils.IsBeanType(category) ? "2" : "";
        var large =
            won ? "num_y"
            : lost ? "num_s"
            : "num_even";
        // The first matching case decides: own row, game for two, another winner, then everyone
        // else. With 0 coins the own row gets "bg_ds" and "num_even", but another player's row
        // among more than two gets "num_even_small". Bean games add "2" to the background, except
        // on the other row of a game for two.
        var (background, font) =
            own ? (won ? "bg_dy" + beans : "bg_ds" + beans, large)
            : is2Player ? (won ? "bg_ery" : "bg_ers", large)
            : won ? ("bg_sdy" + beans, large)
            : (myWin ? "bg_hs" + beans : "bg_ls" + beans, lost ? "num_hs" : "num_even_small");
        var amount = App.StringUtils.Signed(share.Coins);
        return new(background, font, amount, own || won ? ResultRow.Times(share.FanNum) : "")
        {
            NameColour = won ? Meaning.Gain.OnIvory() : Palette.Get("ink-900"),
            SeatColour = Palette.Get(myWin ? "gold-800" : "jade-700"),
            AccentColour = MultipleColour(share),
            Arrow = myWin ? "pic_jiao" : "pic_ljiao",
            Horses = HorsesOf(share),
        };
    }

    static Colour MultipleColour(CoinShare share) => MeaningColours.OfAmount(share.FanNum);

    /// <summary>The player's horses or birds, marked by what each won or cost him.</summary>
    List<(int, bool?)> HorsesOf(CoinShare share)
    {
        var owners = GameUtils.HasBirds(category) ? round.Guangdong?.BirdInfo : round.Guangdong?.HorseInfo;
        var horses = owners?.GetValueOrDefault(share.Uid)?.HorseList ?? [];
        // A payment for the horse decides its mark; without one, Hit 1 gives true and anything
        // else null, which is neither won nor lost.
        return
        [
            .. horses.Select(horse => (horse.Cid, share.PaymentFor(share.Uid, horse.Cid)?.Win ?? (horse.Hit == 1 ? true : (bool?)null))),
        ];
    }
}
