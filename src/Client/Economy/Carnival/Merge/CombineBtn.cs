/*
 * Shows the merge button while a merge is offered and the countdown to Friday is above zero.
 * SetVisible decides this and starts a routine that rereads the time every quarter second and
 * hides the button at zero. After that only another SetVisible brings it back.
 */
using System.Collections;

namespace Lumora.Client.Economy;

/// <summary>The entrance's merge button, with a countdown to the next Friday.</summary>
public sealed class CombineBtn : BaseBehaviour
{
    const int Friday = 5;

    /// <summary>Six days, 23 hours and a second: the button hides during Friday's first hour.</summary>
    const long LongestCountdown = 601_201_000;

    public Text timeTxt = null!;
    public SceneObject debugBtn = null!;

    Routine? countdown;

    protected override void OnCreate() => debugBtn.SetActive(GlobalConst.IsDebug);

    public void SetVisible(bool visible)
    {
        // SetVisible can be called repeatedly; without this, several routines would run at once.
        StopRoutine(countdown);
        Object.SetActive(visible && GetTimeToNextFriday() > 0);
        countdown = Object.Active ? StartRoutine(CountDown()) : null;
    }

    /// <summary>In seconds.</summary>
    public static long GetTimeToNextFriday()
    {
        var now = PlayerInfoMgr.Instance.GetServerTime() + Stage.Current.Single<DebugClock>().addHourse * DateUtils.HourMs;
        var left = App.DateUtils.GetTimeBetweenNextWeekday(now, Friday);
        // With 603,000,000 ms left this gives 0, with 597,600,000 it gives 597,600.
        return left < LongestCountdown ? left / 1000 : 0;
    }

    IEnumerator CountDown()
    {
        while (GetTimeToNextFriday() is > 0 and var left)
        {
            timeTxt.Value = "剩余" + App.DateUtils.GetFormatBySecond(left, DateStyle.DaysAndHours);
            yield return GetWaitForSeconds(0.25f);
        }
        Object.SetActive(false);
    }

    void OnTest() => Stage.Single<DebugClock>().addHourse++;

    sealed class DebugClock
    {
        public int addHourse;
    }
}
