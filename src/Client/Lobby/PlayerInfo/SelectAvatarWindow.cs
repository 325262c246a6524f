/*
 * Lets the player choose a portrait on one of two panels, presets or an own picture. ShowPanel
 * switches between them, and the active state of UpdateAvatar serves as the record of the current
 * panel, which ChangeAvatar and OnCommit read back. A preset is sent by OnCommit, and its answer
 * arrives through the Portrait claim in OnSelectAvatarResult, which stores the new address and
 * reports the change.
 */
namespace Lumora.Client.Lobby;

/// <summary>The player picks one of the preset portraits, or previews a picture of their own.</summary>
public sealed class SelectAvatarWindow : MonthlyChangeWindow
{
    /// <summary>If the answer is lost, the portrait comes with the balances.</summary>
    internal static readonly Claim<JsonNode> Portrait = new(UrlData.SelectAvatar, HttpMsg.SelectAvatar)
    {
        Reload = () => App.MessageCenter.Dispatch(EventConst.UpdateAvatar),
    };

    /// <summary>Offers the tab for own pictures. The server takes none, so the template leaves it off.</summary>
    public bool IsCanUpdateAvatar;
    public SceneObject TabBar = null!,
        UpdateAvatar = null!,
        SelectAvatar = null!,
        ResetBtn = null!;
    public Button UpdateTab = null!,
        SelectTab = null!;
    public AsyncImage Avatar = null!;
    public SceneObject[] SelectedImg = [];

    /// <summary>
    /// Minus one means that no preset has been chosen, which OnCommit answers with a toast.
    /// </summary>
    int avatarIndex = -1;
    /// <summary>
    /// Set once the host has delivered a picture; until then the upload panel hides ResetBtn.
    /// </summary>
    bool picked;

    protected override void ReportChange(bool changed) => Statistic.ProfileAvatar(changed);

    public override void Open(object?[] data)
    {
        base.Open(data);
        Portrait.Listen(this, OnSelectAvatarResult);
        TabBar.SetActive(IsCanUpdateAvatar);
        ShowPanel(IsCanUpdateAvatar);
    }

    /// <summary>The host has copied the picked picture to this path.</summary>
    public void ChangeAvatar(string path)
    {
        PictureLoader.Load(Avatar, "file://" + path);
        picked = true;
        // Passes the current panel back in, which refreshes ResetBtn without switching.
        ShowPanel(UpdateAvatar.ActiveSelf);
    }

    void ShowPanel(bool upload)
    {
        UpdateAvatar.SetActive(upload);
        SelectAvatar.SetActive(!upload);
        ResetBtn.SetActive(upload && picked);
        (UpdateTab.Style, SelectTab.Style) = upload ? ("secondary", "quiet") : ("quiet", "secondary");
    }

    void OnUpdateTabClick()
    {
        Statistic.AvatarUploadTab(allowed);
        ShowPanel(true);
    }

    void OnSelectTabClick()
    {
        Statistic.AvatarChoiceTab(allowed);
        ShowPanel(false);
    }

    void OnSelectAvatar(int index)
    {
        avatarIndex = index;
        foreach (var (i, mark) in SelectedImg.Index())
            mark.SetActive(i == index);
    }

    void OnChangeAvatar()
    {
        Statistic.AvatarPicked();
        PickPicture();
    }

    void OnReUpload()
    {
        Statistic.AvatarPickedAgain();
        PickPicture();
    }

    /// <summary>
    /// Returns before a picture is chosen; the result comes later through ChangeAvatar.
    /// </summary>
    static void PickPicture()
    {
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios)
            WeChatController.Instance.SelectAvatar();
        else
            Android.SendToJava(AndroidType.SelectImage);
    }

    void OnCommit()
    {
        if (!CheckAllowed())
            return;
        if (UpdateAvatar.ActiveSelf)
            Statistic.AvatarSent();
        else if (avatarIndex >= 0)
        {
            // The name sent counts from zero and the statistic from one: index 2 sends "avatar2"
            // and reports "3".
            MahjongHttpCmd.SelectAvatar(0, $"avatar{avatarIndex}");
            Statistic.SelectAvatar($"{avatarIndex + 1}");
        }
        else
            GameUtils.ToastTips("请先选择头像");
    }

    void OnSelectAvatarResult(JsonNode data)
    {
        if (success)
            return;
        GameUtils.ToastTips("修改成功");
        // Stored before Succeed gets the UpdateAvatar event, because the profile headers redraw
        // the own portrait from this login data.
        PlayerInfoMgr.Instance.loginData.userInfo.avatarUrl = data.Text("header");
        Succeed(EventConst.UpdateAvatar);
    }
}
