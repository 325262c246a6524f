namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class SignManager : Singleton<SignManager>
{
    public void ResetData() { }

    public bool IsOpen() => true;

    public bool IsRed() => false;

    public SignRewardState RewardState() => SignRewardState.None;

    public void CheckPop(bool force) => NotThereYet.Tell("SignManager.CheckPop");

    public void OpenSign() => App.WindowManager.Open(WindowConst.SignWindow);
}
