using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The icon of the location check, lit while the player can use the full check.</summary>
public sealed class LocationIcon : BaseBehaviour
{
    /// <summary>What shows and hides the icon. While it is hidden the icon stays as it is.</summary>
    public SceneObject group = null!;

    bool hasAsked;

    static bool HasCard => ProtectMgr.Instance.RoundCardNum >= 1;

    /// <summary>A card in the bag lights the icon. Without one the server is asked, once, whether a card pays for this match.</summary>
    public void Refresh() =>
        WithSwitch(isOn =>
        {
            if (!isOn || HasCard)
                Light(isOn);
            else if (!hasAsked && (HomeStatus?)Model?.homeInfo?.Status is HomeStatus.DataLoaded or HomeStatus.Doing)
            {
                hasAsked = true;
                ListenOnce(SocketMsg.Push_Stage_Play_More_List, OnAnswer);
                MahjongSocketCmd.ReqOthers([GameContext.Uid]);
            }
        });

    void OnAnswer(object? data)
    {
        var isPaid = (data as PbMessage)?.PushStagePlayMoreList?.IsOpenCard == true;
        WithSwitch(isOn => Light(isOn && (HasCard || isPaid)));
    }

    /// <summary>Calls back with whether the server's configuration lets the icon light up at all.</summary>
    void WithSwitch(Action<bool> use)
    {
        if (group.ActiveSelf)
            LocationConfig.Fetch(
                this,
                LocationConfig.GreenIcon,
                entry =>
                {
                    if (entry != null)
                        use(LocationConfig.DataOf(entry).Int("green") == 1);
                }
            );
    }

    void Light(bool isLit) => Object.GetComponent<Image>()!.Sprite = isLit ? "GPSIcon_on" : "GPSicon";
}
