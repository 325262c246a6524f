using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The opening animation: headline, hand, outcomes, flying coins and the count-up.</summary>
public abstract partial class BaseGoldResultWindow
{
    // Seconds: when each part begins, how far its pieces follow each other, and how long one takes.
    const float HandFrom = 0.15f,
        TilesApart = 0.025f,
        TileTime = 0.2f;
    const float ButtonsFrom = 0.5f,
        ButtonTime = 0.3f;
    const float RowsFrom = 0.8f,
        RowsApart = 0.1f,
        RowTime = 0.3f;

    /// <summary>Seconds until the coins begin to fly; from then on, until the last one sets out, and until all have arrived.</summary>
    const float CoinsFrom = 1.5f,
        LastCoin = 0.45f,
        CoinTime = 1;
    const float UPDATE_COIN_TIME = 0.6f,
        StepTime = 0.02f;
    const float SwellTime = 0.08f,
        SettleTime = 0.2f;

    /// <summary>How large the coin swells when another one arrives, and the sum when the count is complete.</summary>
    const float CoinSwell = 1.4f,
        SumSwell = 1.25f;

    /// <summary>How far from the right the outcomes come, and how high the coins' way bends over its ends.</summary>
    const float OutcomeDistance = 60,
        BendHeight = 60;
    const int FewCoins = 5,
        ManyCoins = 12,
        PathPoints = 12;

    public Transform effectGroup = null!,
        board = null!,
        buttons = null!;

    Routine? counting;

    protected virtual void PlayResultEffect()
    {
        ShowResultWord();
        DealHand();
        BringOutcomes();
        GrowButtons();
        if (myMoney <= 0)
            return;
        ShowSums(false);
        AddSequence(Stage.Tweens.Sequence().AppendInterval(CoinsFrom).Set(() => ShowSums(true)).AppendCallback(TakeCoins));
    }

    protected void ShowResultWord()
    {
        var lost = myMoney < 0;
        var clip =
            lost ? "shibai_"
            : myMoney > 0 ? "shengli_"
            : "pingju_";
        App.DisplayUtils.RemoveAllChild(effectGroup);
        var word = new SceneObject("Result", effectGroup).AddComponent<Figure>();
        word.Source = lost ? "ResultLose" : "ResultWin";
        word.Skin = ResultWord();
        word.Play(clip + 1);
        word.Queue(clip + 2, true);
    }

    /// <summary>The headline's skin: the kind of win, a draw, or 平安 for a player who neither won nor paid.</summary>
    string ResultWord() =>
        myMoney switch
        {
            > 0 when round.Guangdong != null && round.Own!.Wins.Count > 0 => round.EndType == EndType.Tumo ? "zimo" : "hu",
            0 => round.Shares.All(share => share.Coins == 0) ? "liuju" : "pingan",
            _ => "default",
        };

    /// <summary>The hand is laid down tile by tile.</summary>
    void DealHand()
    {
        for (var i = 0; i < handTiles.ChildCount; i++)
        {
            var tile = handTiles.Child(i);
            tile.LocalScale = Vector3.Zero;
            AddSequence(
                Stage.Tweens.Sequence().AppendInterval(HandFrom + TilesApart * i).Append(Tween.Scale(tile, 1, TileTime).With(Eases.OutBack))
            );
        }
    }

    /// <summary>Everybody's row is there from the start; what the round brought them comes in one after the other.</summary>
    void BringOutcomes()
    {
        var number = 0;
        foreach (var outcome in rows.Where(row => row.Object.ActiveSelf).Select(row => row.outcome))
        {
            outcome.Alpha = 0;
            outcome.Transform.LocalPosition = new(OutcomeDistance, 0, 0);
            AddSequence(
                Stage
                    .Tweens.Sequence()
                    .AppendInterval(RowsFrom + RowsApart * number++)
                    .Append(Tween.MoveLocalX(outcome.Transform, 0, RowTime).With(Eases.OutCirc))
                    .Join(Tween.FadeGroup(outcome, 1, RowTime))
            );
        }
    }

    void GrowButtons()
    {
        for (var i = 0; i < buttons.ChildCount; i++)
        {
            var button = buttons.Child(i);
            button.LocalScale = Vector3.Zero;
            AddSequence(Stage.Tweens.Sequence().AppendInterval(ButtonsFrom).Append(Tween.Scale(button, 1, ButtonTime).With(Eases.OutCirc)));
        }
    }

    // ---- coins ----

    void TakeCoins()
    {
        App.AudioManager.PlaySound(AudioPath.JinbihuodeNew);
        counting = StartRoutine(GoldIncrease());
        App.AudioManager.PlaySound(AudioPath.CoinFly);
        foreach (var share in round.Shares.Where(share => share.Coins < 0))
            if (RowOf(share.Uid) is { } payer)
                PlayCoinFly(payer);
    }

    /// <summary>Flies coins in quick succession from a payer's portrait to the local player's total; a bigger hand sends more.</summary>
    void PlayCoinFly(ResultRow payer)
    {
        var from = board.ToLocal(payer.avatar.Transform.Position);
        var to = board.ToLocal(rows[0].coin.Transform.Position);
        var bend = new Vector3((from.X + to.X) / 2, MathF.Max(from.Y, to.Y) + BendHeight, 0);
        var coins = Math.Clamp(FewCoins + BitOperations.Log2((ulong)Math.Abs((long)round.Own!.FanNum)), FewCoins, ManyCoins);
        for (var i = 0; i < coins; i++)
        {
            var coin = new SceneObject("EFF_gold", board).AddComponent<Figure>();
            coin.Source = "EFF_gold";
            coin.Plays = "animation";
            coin.Transform.LocalPosition = from;
            coin.Object.SetActive(false);
            AddSequence(
                Stage
                    .Tweens.Sequence()
                    .AppendInterval(i * LastCoin / coins)
                    .Set(() => coin.Object.SetActive(true))
                    .Append(Tween.Path(coin.Transform, Bezier2Path(from, bend, to), CoinTime - LastCoin).With(Eases.InOutQuad))
                    .Set(coin.Object.Destroy)
                    .AppendCallback(() => Swell(rows[0].coin.Transform, 1, CoinSwell))
            );
        }
    }

    /// <summary>World points along a curve on the board, without its start.</summary>
    Vector3[] Bezier2Path(Vector3 start, Vector3 control, Vector3 end) =>
        [.. Enumerable.Range(1, PathPoints).Select(i => board.ToWorld(Bezier2(start, control, end, (float)i / PathPoints)))];

    static Vector3 Bezier2(Vector3 a, Vector3 b, Vector3 c, float t) => (1 - t) * (1 - t) * a + 2 * t * (1 - t) * b + t * t * c;

    /// <summary>Counts up what everybody won or lost, while the coins are on their way; the last step is the exact sum.</summary>
    System.Collections.IEnumerator GoldIncrease()
    {
        var steps = (int)MathF.Round(UPDATE_COIN_TIME / StepTime);
        for (var step = 1; step <= steps; step++)
        {
            CountSums(step, steps);
            yield return GetWaitForSeconds(StepTime);
        }
        // The sum swells when the count is complete.
        Swell(rows[0].money.Transform, rows[0].SumScale, SumSwell);
    }

    void CountSums(int step, int steps)
    {
        foreach (var share in round.Shares.Where(share => share.Coins != 0))
        {
            var part = (long)((decimal)share.Coins * step / steps);
            RowOf(share.Uid)?.money.SetText(App.StringUtils.Signed(part == 0 ? Math.Sign(share.Coins) : part));
        }
    }

    void ShowSums(bool show)
    {
        foreach (var row in rows)
            row.money.Object.SetActive(show);
    }

    void Swell(Transform what, float rest, float most) =>
        AddSequence(Stage.Tweens.Sequence().Append(Tween.Scale(what, rest * most, SwellTime)).Append(Tween.Scale(what, rest, SettleTime)));

    /// <summary>The window builds itself up from its parts.</summary>
    public override void AppearAction() { }

    public override void CloseAction(Action done) => FadeAway(done);
}
