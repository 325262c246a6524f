/*
 * Shows the introduction pictures of a newer game type and notes in local storage that this type
 * was introduced. Open takes the mode from its first argument and the game from the second, then
 * writes the key that IsDue looks up. When a quick start is waiting, closing the window sends the
 * message that lets it go on.
 */
namespace Lumora.Client.TableUi;

/// <summary>Introduces one of the newer game types: automatically the first time, later on demand.</summary>
public sealed class RuleHelpWindow : IntroductionWindow
{
    bool isHallQuickStart;

    protected override int maxIndex => gameType == GameType.TypeHZTuiDaoHu ? 1 : 2;

    /// <summary>The game has an introduction that this device has not shown yet.</summary>
    public static bool IsDue(GameType type) => GameUtils.HasRuleHelp(type) && GameUtils.GetLocalStorage(SeenKey(type)) == "";

    internal static string SeenKey(GameType type) => $"OpenRuleHelpWindow_{(int)type}";

    /// <param name="data">See <see cref="IntroductionWindow.WithRoom"/>.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        var mode = Args(data).Optional(0, -1);
        SetTarget(mode is WithRoom or WithGame ? data.ElementAtOrDefault(1) : null);
        isHallQuickStart = mode == BeforeQuickStart;
        if (isHallQuickStart)
            gameType = data is [_, GameType given] ? given : (GameType)Args(data).Optional(1, 0);
        GameUtils.SetLocalStorage(SeenKey(gameType), "1");
        // The number of pages and the picture both follow from gameType, so the page is shown
        // after that is settled.
        ShowPage(1);
    }

    public override void OnClickClose()
    {
        // The flag is copied and cleared before closing, so a second call cannot send the message
        // again.
        var resumes = isHallQuickStart;
        isHallQuickStart = false;
        base.OnClickClose();
        if (resumes)
            App.MessageCenter.Dispatch(HallMsg.QUICK_START_GAME);
    }

    protected override void OnStartGame()
    {
        // Before a quick start SetTarget was given null, so the base call starts nothing and
        // OnClickClose resumes the start instead.
        base.OnStartGame();
        OnClickClose();
    }

    protected override string GetSpriteName(int page)
    {
        var (set, hasEndsPage) = gameType switch
        {
            GameType.TYPE_GUOHU100 => ("GuoHu100SpriteAtlas", false),
            GameType.TypeHZTuiDaoHu => ("HzTdhSpriteAtlas", false),
            GameType.TYPE_CRAZYMJ_BUXIPAI => ("BuXiPaiSpriteAtlas", true),
            GameType.TYPE_HONGZHONGXUELIU => ("HongZhongXueLiuSpriteAtlas", false),
            GameType.TYPE_HONGZHONGXUELIU_BXP => ("HongZhongBuXiPaiSpriteAtlas", false),
            _ => ("CrazySpriteAtlas", true),
        };
        // Only the first page has a variant: TYPE_CRAZYMJ gives "CrazySpriteAtlas/img_1_yijiuwan"
        // if GetYijiuwan holds, but "CrazySpriteAtlas/img_2" for page 2 either way.
        return page == 1 && hasEndsPage && SpecialConfigMgr.Instance.GetYijiuwan(gameType) ? $"{set}/img_1_yijiuwan" : $"{set}/img_{page}";
    }
}
