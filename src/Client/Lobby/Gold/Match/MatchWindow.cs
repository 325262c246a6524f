/*
 * Shows either a pending match request or the running search with its title and seconds, depending
 * on the inherited isReqMatch.
 */
namespace Lumora.Client.Lobby;

/// <summary>The older matching window, for players outside the roll-out of the new one.</summary>
public sealed class MatchWindow : SearchWindow
{
    public Text timeTxt = null!;
    public SceneObject title = null!,
        mbkg = null!;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        Search(Args(datas).Optional<Res_Home_Match>(0), true);
        title.SetActive(!isReqMatch);
        timeTxt.Object.SetActive(!isReqMatch);
        if (!isReqMatch)
            ShowRequest(false);
    }

    /// <summary>
    /// Left empty so that a press on the background does nothing here.
    /// </summary>
    public override void OnCloseBkg() { }

    protected override void ShowRequest(bool visible)
    {
        reqTips.Object.SetActive(visible);
        // The ground goes only when no request is shown while isReqMatch is set.
        mbkg.SetActive(visible || !isReqMatch);
    }

    protected override void ShowTime(int seconds) => timeTxt.Value = seconds.ToString();

    void OnExitRoom() => GameUtils.ExitRoom();
}
