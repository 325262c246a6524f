namespace Lumora.Client.TableUi;

/// <summary>Asks before a use card of the tile counter is spent on this round.</summary>
public sealed class CardRecordUseWindow : BaseWindow
{
    public Text OwnText = null!;
    public SceneObject HideSelect = null!;

    public override void InitUI()
    {
        base.InitUI();
        Listen(SocketMsg.ResDeskJiPaiQi, OnJiPaiQiReqBack);
    }

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        OwnText.Value = $"拥有：{App.BagManager.GetItemNum(CardRecordButton.UseCard)}";
        HideSelect.SetActive(App.LocalStorage.GetBool(LocalStorageKey.UseJiPaiQiNotRemind));
    }

    public void UseButtonClick()
    {
        CardRecordButton.Use();
        Statistic.ItemUsed(CardRecordButton.UseCard, 1);
    }

    public void HideButtonClick() => StopAsking(true);

    public void HideSelectBtnClick() => StopAsking(false);

    void StopAsking(bool stop)
    {
        HideSelect.SetActive(stop);
        App.LocalStorage.SetBool(LocalStorageKey.UseJiPaiQiNotRemind, stop);
    }

    /// <summary>The overlay's button hears the same answer and opens the counter.</summary>
    void OnJiPaiQiReqBack(object? body)
    {
        if (body is PbMessage { ResDeskJiPaiQi.Ret: 0 })
            App.WindowManager.Close(WindowConst.CardRecordUseWindow);
    }
}
