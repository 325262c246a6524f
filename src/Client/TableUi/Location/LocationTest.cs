using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The location test that opens by itself when a friend match starts, and the banners that tell its verdict.</summary>
public sealed class LocationTest : OverlayElement
{
    const float TestTime = 3,
        WarningTime = 5,
        HintTime = 3;

    public SceneObject GPSWarninging = null!,
        GPSTestHint = null!;

    public override void Open()
    {
        Overlay.notices.Withdraw(GPSTestHint);
        Overlay.notices.Withdraw(GPSWarninging);
    }

    /// <summary>Members and holders of a timed card always see the test; others only when somebody in the room uses a card.</summary>
    public void PopGpsTest()
    {
        if (!IsFriendRoom)
            return;
        if (VipMgr.Instance.GetIsVip() || ProtectMgr.TimedCardSeconds > 0)
        {
            OpenGpsTest();
            return;
        }
        LocationConfig.Fetch(
            this,
            LocationConfig.TestPopUp,
            entry =>
            {
                var digit = GameContext.Uid % 10; // the configuration names the players to whom it shows by it
                if (
                    LocationConfig.DataOf(entry).Object("tips") is { } tips
                    && digit >= tips.Int("start")
                    && digit <= tips.Int("end")
                    && Model?.homeInfo?.CardUids.Count > 0
                    && !GPSTestWindow.IsMuted
                )
                    OpenGpsTest();
            }
        );
    }

    void OpenGpsTest()
    {
        App.WindowManager.Open(WindowConst.GPSTestWindow);
        this.Delay(TestTime, () => App.WindowManager.Close(WindowConst.GPSTestWindow));
    }

    public void ShowGpsWarning() => Announce(GPSWarninging, WarningTime, NoticeRank.Action);

    public void ShowGpsTestHint() => Announce(GPSTestHint, HintTime);
}
