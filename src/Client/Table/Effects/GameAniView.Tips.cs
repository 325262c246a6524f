using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Effects other than calls: payments, who dealt in, special wins, score changes.</summary>
public partial class GameAniView
{
    public virtual void PlayGameTip(Direction flag, GameTipType type)
    {
        if (isNewBattleShow && type is >= GameTipType.GenZhuang and <= GameTipType.YiPaoSanXiang)
            HandlerGameTipSpine(flag, type);
        else
            HandlerGameTip(flag, type);
    }

    public static string GetSpineGameTipsName(Direction flag, GameTipType type) =>
        type switch
        {
            GameTipType.GenZhuang => "genzhuang",
            GameTipType.JiuZhangLuoDi or GameTipType.ShiErZhangLuoDi => $"piaozi{Side(flag)}-xiaoshi",
            GameTipType.DianPao => "dianpao" + Side(flag),
            GameTipType.YiPaoShuangXiang => "yipaoshuangxiang" + Side(flag),
            GameTipType.YiPaoSanXiang => "yipaosanxiang" + Side(flag),
            _ => Side(flag),
        };

    void HandlerGameTipSpine(Direction flag, GameTipType type)
    {
        var skin = type switch
        {
            GameTipType.JiuZhangLuoDi => "jiuzhangluodi",
            GameTipType.ShiErZhangLuoDi => "shierzhangluodi",
            _ => "default",
        };
        var name = GetSpineGameTipsName(flag, type);
        Log.Debug($"GetSpineGameTipsName :: name : {name}");
        if (type == GameTipType.GenZhuang)
            GeneralPlaySpine("GengZhuang", skin, name);
        else
            PlayAtSeat(flag, skin, name);
    }

    /// <summary>The full-table animation of a special win: "Haidilaoyue", "Gangshangkaihua" or "Miaoshouhuichun".</summary>
    public virtual void PlayGameSpine(string type)
    {
        Log.Debug($"haidilaoyue :: PlayGameSpine -- 11 :: {type}");
        StartShowEffectCamera();
        MakeRoom();
        switch (type)
        {
            case "Haidilaoyue":
                App.AudioManager.PlaySound(AudioPath.Haidilaoyue);
                PlayInWorld("moon", Direction.Unknown, SpeedFor(2), onMade: scenes.Add);
                break;
            case "Gangshangkaihua":
                App.AudioManager.PlaySound(AudioPath.Gangshangkaihua);
                PlayInWorld("bloom", Direction.Unknown, SpeedFor(2), onMade: scenes.Add);
                break;
            case "Miaoshouhuichun":
                GeneralPlaySpine("FanSpine", "tsz_81", "texiao-02", speed: SpeedFor(1.667f));
                break;
        }
        Later(WinSoundDelay, () => App.AudioManager.PlaySound(AudioPath.ZimoNew));
    }

    /// <summary>How many wins the local player has let pass.</summary>
    public virtual void PlayGuoHuSpine(int num)
    {
        if (num is >= 1 and <= 5)
            GeneralPlaySpine("GuoHuTips", $"guohu{num}", "gang-zuo", AudioPath.FanNew);
    }

    // ---- score changes ----

    /// <summary>How long a score change stands still between its arrival and its departure, in seconds.</summary>
    const float ScoreRest = 0.2f,
        SichuanScoreRest = 0.7f;

    /// <summary>Its height, and the gap between its digits.</summary>
    const float ScoreHeight = 70,
        ScoreGap = -12;

    /// <summary>How far below the seat's place it stands, and how much farther down while a call's word stands there too.</summary>
    const float ScoreDrop = 50,
        BelowWord = 34;

    /// <summary>How far from the middle of a title it has to stand. Some titles wear a crown.</summary>
    const float BelowTitle = 94,
        AboveTitle = 125;

    /// <summary>Flashes the score change at the seat.</summary>
    /// <param name="flag">The seat.</param>
    /// <param name="score">What it won or lost.</param>
    /// <param name="state">A <see cref="CoinUpdateState"/>, which may add that the player is broke, or the win capped.</param>
    public virtual void PlayTipScore2(Direction flag, long score, int state)
    {
        StartShowEffectCamera();
        var tip = playerTip.Instantiate<ArtNumber>(ui);
        MakeRoomFor(tip);
        tip.SetFont(score > 0 ? "win_score" : "lose_score");
        tip.SetText(
            (score > 0 ? "+" : "-")
                + App.StringUtils.ConvertToChineseUnit(Math.Abs(score))
                + (CoinUpdateState)state switch
                {
                    CoinUpdateState.Break => "破",
                    CoinUpdateState.WinOver => "封",
                    _ => "",
                },
            ScoreGap
        );
        var slow = isAreaSc && IsCoinMatch;
        var place = PlaceOfScore(flag, avoidsTitles: slow);
        tip.Transform.LocalPosition = place;
        tip.Transform.LocalScale = new(0.5f, 0.5f, 1);
        AddSequence(
            Stage
                .Tweens.Sequence()
                .Append(Tween.MoveLocalX(tip.Transform, place.X + 30, 0.07f))
                .Join(Tween.Scale(tip.Transform, 1, 0.12f).With(Eases.OutBack))
                .AppendInterval(slow ? SichuanScoreRest : ScoreRest)
                .Append(Tween.MoveLocalY(tip.Transform, place.Y + 24, 0.15f))
                .Join(Tween.Fade(tip, 0, 0.15f))
                .AppendCallback(tip.Object.Destroy)
        );
    }

    /// <summary>Where a seat's score change shows, clear of what else stands there now.</summary>
    Vector3 PlaceOfScore(Direction seat, bool avoidsTitles)
    {
        var place = ParserPiaoFengPosGrp(seat);
        place.Y -= ScoreDrop;
        if (avoidsTitles && Titles().FirstOrDefault(title => Covers(title, seat, place.Y)) is { } title)
            place.Y = title.Transform.LocalPosition.Y - BelowTitle;
        if (seat != Direction.Front || Overlay is not { } overlay)
            return place;
        // A kong is paid while its word still stands there.
        if (seatWords.GetValueOrDefault(seat).IsAlive())
            place.Y -= BelowWord;
        if (overlay.autoPlay.IsOn)
            place.Y = MathF.Max(place.Y, Above(overlay.autoPlay.PanelTop));
        // Its winner is asked for the next round while he still reads what he has won.
        if (Model?.homeInfo?.Category == (int)GameType.TypeXueZhanDaoDi && View?.scmjHuCardView?.FrontHuPaiNum() > 0)
            place.Y = MathF.Max(place.Y, Above(overlay.earlyFinish.Top));
        return place;

        float Above(Vector3 edge) => Transform.ToLocal(edge).Y + ScoreHeight / 2;
    }

    /// <summary>
    /// Flies coins from the payers' portraits to the winner's. The sound for the local player's gain is played elsewhere.
    /// </summary>
    public virtual void PlayCoinFlight(IReadOnlyList<Direction> payers, Direction winner)
    {
        if (winner != Direction.Front)
            App.AudioManager.PlaySound(AudioPath.CoinFly);
        if (!EffectsOn || Overlay is not { seats: { } seats } || seats.At(winner) is not { } purse)
            return;
        var sources = payers.Select(seats.At).OfType<SeatIcon>().Select(icon => SpotOn(icon.Transform)).ToArray();
        if (sources.Length > 0)
            PlayInWorld("coins", Direction.Unknown, onMade: effect => (effect.Spot, effect.Sources) = (SpotOn(purse.Transform), sources));

        Vector2 SpotOn(Transform picture)
        {
            var at = Transform.ToLocal(picture.Position);
            return new(0.5f + at.X / Transform.Size.X, 0.5f - at.Y / Transform.Size.Y);
        }
    }

    /// <summary>A place at the seat, clear of its portrait.</summary>
    Vector3 ParserPiaoFengPosGrp(Direction seat)
    {
        const float clear = 50;
        return ParserPosGrp(seat)
            + seat switch
            {
                Direction.Right or Direction.Top => new Vector3(0, clear, 0),
                Direction.Left => new Vector3(-clear, clear, 0),
                _ => default,
            };
    }

    /// <summary>Whether a title would hide a score change at that seat and height: the seat's own one, or the wide one in the middle.</summary>
    static bool Covers(BaseSpine title, Direction seat, float height) =>
        (title.direction == seat || title.direction == Direction.Unknown)
        && height - title.Transform.LocalPosition.Y is > -BelowTitle and < AboveTitle;

    IEnumerable<BaseSpine> Titles()
    {
        for (var i = SpineContent.ChildCount - 1; i >= 0; i--)
            if (SpineContent.Child(i).Object.GetComponent<BaseSpine>() is { } title)
                yield return title;
    }
}
