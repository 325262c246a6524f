using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The developer's buttons over the table, in debug runs only. Each plays one animation or layout without a real round.</summary>
public sealed partial class GameDebugView : BaseBehaviour
{
    const int WallTiles = 60,
        BellPattern = 100,
        RewardAmount = 99999;

    public SceneObject content = null!;
    public Text testTingText = null!,
        testFanText = null!,
        testTxt = null!;
    public TextInput fanInput = null!,
        directionInput = null!;

    int fanIndex,
        rewardCount = 1,
        chuPaiEffectType,
        huPaiEffectType,
        mahjongCardType;

    static GameView3D? Table3D => View as GameView3D;

    public static GameDebugView Create() =>
        Templates.Instantiate<GameDebugView>("table/GameDebugView", Stage.Current.FindTag("UICanvas")!.Transform.Find("LayerUI")!);

    public void OnFold() => content.SetActive(!content.ActiveSelf);

    public void OnClose() => Object.SetActive(false);

    // ---- animations ----

    /// <summary>Plays the typed pattern, or the next one when the field is empty.</summary>
    public void TestNewFanSpine()
    {
        var id = fanIndex + 1;
        if (fanInput.Value.Length > 0 && !int.TryParse(fanInput.Value, out id))
            return;
        fanIndex = id;
        var seat = int.TryParse(directionInput.Value, out var flag) && flag is >= 0 and <= 4 ? (Direction)flag : Direction.Unknown;
        PlayPattern(id, seat);
        // After the animation layer, which writes the same label.
        testTxt.Value = App.StringUtils.GetFanDes(id);
        testFanText.Value = $"{id} {testTxt.Value}";
    }

    /// <param name="direction">A seat, or 0 for all.</param>
    public void ShowJZZ(int direction)
    {
        foreach (var seat in direction == 0 ? GameUtils.GetDirectionArray() : [(Direction)direction])
            GameUtils.ShowJinZhongZhaoByDirection(seat, 0);
        PlayPattern(BellPattern, Direction.Unknown);
    }

    public void TestScore()
    {
        if (!long.TryParse(fanInput.Value, out var score) || ShowAnimations() is not { } layer)
            return;
        foreach (var seat in (Direction[])[Direction.Front, Direction.Left, Direction.Right, Direction.Top])
            layer.PlayTipScore2(seat, score, 1);
    }

    public void TestFengDing() => ShowAnimations()?.PlayFengDing();

    public void OnPlayFanVideo() => Overlay?.fanVideoPlayer.PlaySpine(autoDestroy: false);

    public void OnHuPaiEffect() => Table3D?.Add3DPaoEffect(Vector3.Zero);

    static void PlayPattern(int id, Direction seat) => ShowAnimations()?.PlayEndTipSpine([new((YakuType)id, seat)]);

    static GameAniView? ShowAnimations()
    {
        View?.gameAniView?.StartShowEffectCamera();
        return View?.gameAniView;
    }

    // ---- styles ----

    public void OnSwitchChuPaiEffect() => App.AdornManager.SetChuPaiEffect((ChuPaiEffectType)(chuPaiEffectType ^= 1));

    public void OnSwitchHuPaiEffect() => App.AdornManager.SetHuPaiEffect((HuPaiEffectType)(huPaiEffectType ^= 1));

    public void OnSwitchMahjongCard()
    {
        App.AdornManager.SetMahjongCard((MahjongCardType)(mahjongCardType ^= 1));
        Table3D?.ShowTileSkin();
    }

    /// <summary>Shows the open-hand flag of a Sichuan table at the player's own seat.</summary>
    public void OnSwitchMahjongDesk() => SichuanOverlay?.ShowEndState(Direction.Front, EndType.MingPai, 0);

    // ---- away from the table ----

    public void IosClearPurchaseArray() => PurchaseManager.Instance.IosClearPurchaseArray();

    /// <summary>Opens the reward window with one more item each time, up to seven.</summary>
    public void OnTestCarnivalWindow()
    {
        GameUtils.ShowRewardList([.. SignManager.displayOrder.Take(rewardCount).Select(item => new RewardInfo(item, RewardAmount))]);
        rewardCount = rewardCount % SignManager.displayOrder.Length + 1;
    }
}
