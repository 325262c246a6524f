/*
 * Fills its fields from the object's UIItemReference list when the view is initialised: first the
 * root, then for each bubble its transform followed by its text.
 */
namespace Lumora.Client.Framework;

/// <summary>The window's parts, bound by their order in its reference list.</summary>
public sealed class CommonTipsWindowView : PureUIView
{
    public Transform? CommonTipsWindowRectTransform,
        MaxFenRectTransform,
        HorseDifenRectTransform,
        DeadHorseScoreRectTransform;

    [CalledByPatches]
    public Text? MaxFenTipsText,
        HorseDifenTipsText,
        DeadHorseScoreTipsText;

    protected override void OnInit(Transform trans)
    {
        base.OnInit(trans);
        // Without the component or with an empty list the fields stay null, which the window's
        // null checks allow. Any other list needs at least seven items, as indices 0 to 6 are
        // read.
        if (trans.Object.GetComponent<UIItemReference>()?.itemVarList is not { Count: > 0 } items)
            return;
        CommonTipsWindowRectTransform = items[0].Target;
        (MaxFenRectTransform, MaxFenTipsText) = (items[1].Target, TextOf(items[2]));
        (HorseDifenRectTransform, HorseDifenTipsText) = (items[3].Target, TextOf(items[4]));
        (DeadHorseScoreRectTransform, DeadHorseScoreTipsText) = (items[5].Target, TextOf(items[6]));
    }

    static Text? TextOf(UIItemVariable item) => item.Target.Object.GetComponent<Text>();
}
