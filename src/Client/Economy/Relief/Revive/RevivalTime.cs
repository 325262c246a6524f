namespace Lumora.Client.Economy;

/// <summary>Tells, in a window that covers the revive packs, how many seconds are left to buy one.</summary>
public sealed class RevivalTime : Component
{
    protected override void OnFrame()
    {
        var packs = App.WindowManager.GetWindow<GameResurrectionWindow>(WindowConst.GameResurrectionWindow);
        Object.GetComponent<Text>()!.Value = packs == null ? "" : $"{Highlighted(packs.CountTime.Value)}秒内复活，继续这一局";
    }
}
