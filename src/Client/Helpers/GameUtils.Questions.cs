/*
 * Each dialog packs its text, callbacks and labels into one data object and hands it to
 * App.WindowManager.Open under a window key. The small pops go through Ask, which fills a PopData,
 * so they differ in the key, the second text and whether a click on the background closes them.
 * ShowSysTips and ShowSysTipsNew build a TipsData themselves and open windows of their own. The
 * methods return nothing, so a caller learns the player's answer through the callbacks it passed.
 */
namespace Lumora.Client.Helpers;

/// <summary>
/// Dialogs with a text and up to two buttons. Pass <see cref="PopUpType.NORMAL"/> and the text, then callbacks and labels by name; the
/// other parameters have no effect.
/// </summary>
public static partial class GameUtils
{
    /// <summary>
    /// Sends an empty second text and, unlike the other small pops, turns on closing by a click on
    /// the background, so a caller must expect the question to go away without either button. The
    /// parameter objects stop here and do not reach Ask: a callback that needs a value has to
    /// capture it.
    /// </summary>
    public static void ShowSmallPop(
        PopUpType type,
        string txt,
        object? thisObj = null,
        TipsFunc? sureCallBack = null,
        object? sureParam = null,
        TipsFunc? cancelCallBack = null,
        object? cancelParm = null,
        TipsFunc? closeCallBack = null,
        object? closeParam = null,
        string? sureLabel = "",
        string? cancelLabel = ""
    ) => Ask(WindowConst.SmallPopWindow, txt, "", sureCallBack, cancelCallBack, closeCallBack, sureLabel, cancelLabel, true);

    /// <summary>
    /// The second text is required and travels to the window as subLabel; a click on the background
    /// does not close this one. It stands third, where ShowSmallPop has the ignored thisObj, so a
    /// string passed by position there reaches the window here.
    /// </summary>
    public static void ShowSmallPop2(
        PopUpType type,
        string txt,
        string subTxt,
        object? thisObj = null,
        TipsFunc? sureCallBack = null,
        object? sureParam = null,
        TipsFunc? cancelCallBack = null,
        object? cancelParm = null,
        TipsFunc? closeCallBack = null,
        object? closeParam = null,
        string? sureLabel = "",
        string? cancelLabel = ""
    ) => Ask(WindowConst.SmallPopWindow2, txt, subTxt, sureCallBack, cancelCallBack, closeCallBack, sureLabel, cancelLabel, false);

    /// <summary>
    /// Takes the same arguments as ShowSmallPop2 and fills the same data; the window key alone
    /// differs.
    /// </summary>
    public static void ShowSmallPop3(
        PopUpType type,
        string txt,
        string subTxt,
        object? thisObj = null,
        TipsFunc? sureCallBack = null,
        object? sureParam = null,
        TipsFunc? cancelCallBack = null,
        object? cancelParm = null,
        TipsFunc? closeCallBack = null,
        object? closeParam = null,
        string? sureLabel = "",
        string? cancelLabel = ""
    ) => Ask(WindowConst.SmallPopWindow3, txt, subTxt, sureCallBack, cancelCallBack, closeCallBack, sureLabel, cancelLabel, false);

    /// <summary>
    /// Has no second text, like ShowSmallPop, but passes false for the background click, so
    /// replacing one by the other changes how the dialog can be closed as well as its window.
    /// </summary>
    public static void ShowSmallPopTips(
        PopUpType type,
        string txt,
        object? thisObj = null,
        TipsFunc? sureCallBack = null,
        object? sureParam = null,
        TipsFunc? cancelCallBack = null,
        object? cancelParm = null,
        TipsFunc? closeCallBack = null,
        object? closeParam = null,
        string? sureLabel = "",
        string? cancelLabel = ""
    ) => Ask(WindowConst.SmallPopTipsWindow, txt, "", sureCallBack, cancelCallBack, closeCallBack, sureLabel, cancelLabel, false);

    /// <summary>Opens the tips dialog, with a button for each callback given.</summary>
    public static void ShowSysTips(
        PopUpType type,
        string txt,
        object? thisObj = null,
        TipsFunc? sureCallBack = null,
        object? sureParam = null,
        TipsFunc? cancelCallBack = null,
        object? cancelParm = null,
        TipsFunc? closeCallBack = null,
        object? closeParam = null,
        string? surePicName = null,
        string? cancelPicName = null,
        string? textFlow = null
    ) =>
        App.WindowManager.Open(
            WindowConst.TipsWindow,
            new TipsData
            {
                tipsLabel = txt,
                sureFunc = sureCallBack,
                cancelFunc = cancelCallBack,
                closeFunc = closeCallBack,
            }
        );

    /// <summary>With its default labels both buttons show.</summary>
    public static void ShowSysTipsNew(
        PopUpType type,
        string txt,
        object? thisObj = null,
        TipsFunc? sureCallBack = null,
        object? sureParam = null,
        TipsFunc? cancelCallBack = null,
        object? cancelParm = null,
        TipsFunc? closeCallBack = null,
        object? closeParam = null,
        string? sureLabel = null,
        string? cancelLabel = null,
        string? textFlow = null,
        bool clickBgClose = false,
        TipsFunc? closeBgBack = null
    ) =>
        App.WindowManager.Open(
            WindowConst.NewTipsWindow,
            new TipsData
            {
                tipsLabel = txt,
                sureFunc = sureCallBack,
                cancelFunc = cancelCallBack,
                closeFunc = closeCallBack,
                sureLabel = sureLabel,
                cancelLabel = cancelLabel,
                clickBgClose = clickBgClose,
                clickBgFunc = closeBgBack,
            }
        );

    /// <summary>
    /// Callbacks and labels are passed on as they come, null included. A label the caller leaves
    /// out arrives as "" and not as null, because that is the default of the public methods. For
    /// example, ShowSmallPop(PopUpType.NORMAL, "Leave?", sureCallBack: f) gives tipsLabel "Leave?",
    /// subLabel "", sureFunc f, cancelFunc null, both labels "" and ClickBgClose true.
    /// </summary>
    static void Ask(
        string key,
        string txt,
        string subTxt,
        TipsFunc? sure,
        TipsFunc? cancel,
        TipsFunc? close,
        string? sureLabel,
        string? cancelLabel,
        bool clickBgClose
    ) =>
        App.WindowManager.Open(
            key,
            new PopData
            {
                tipsLabel = txt,
                subLabel = subTxt,
                sureFunc = sure,
                cancelFunc = cancel,
                closeFunc = close,
                sureLabel = sureLabel,
                cancelLabel = cancelLabel,
                ClickBgClose = clickBgClose,
            }
        );
}
