/*
 * Handles two pushes during a game. A task award is reported to the statistics and, if it has a
 * text and coins, shown and added to the wallet. A location check for the local player in a friend
 * room animates the open map at once, or else brings up a short notice later.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>In-game task awards and the notice that the location check is on.</summary>
public sealed partial class GameController
{
    /// <summary>Seconds until the notice, since the seats are still being presented, and how long it stays.</summary>
    const float LocationCheckDelay = 2,
        LocationCheckTime = 3;

    void OnAppTaskAward(object? body)
    {
        if (body is not PbMessage { PushAppTaskAward: { } push })
            return;
        // Only coin awards count, widened to long before adding: coin awards of 100 and 50 beside
        // another type's 5 give 150.
        var coins = push.AppTaskAward.Where(award => award.AwardType == (int)RewardType.Coin).Sum(award => (long)award.AwardCount);
        if (Model.homeInfo is { Category: > 0 } room)
            Statistic.AppTaskAward(push.Id.ToString(), room.Category.ToString(), coins.ToString());
        if (push.Tips.Length == 0 || coins <= 0)
            return;
        Overlay?.taskAward.ShowGoldAwardTips(push.Tips, coins);
        Wallet.Current.Add(RewardType.Coin, coins);
    }

    void OnPlayGPSTest(object? body)
    {
        if (body is not PbMessage { PushStageAntiCheatInfo: { } push } || push.Uid != GameContext.Uid || !IsFriendRoom)
            return;
        if (App.WindowManager.GetWindow<GPSMapNewWindow>(WindowConst.GPSMapNewWindow) is { } map)
        {
            map.PlayAni();
            Overlay?.location.ShowGPSUseTip(true);
        }
        else if (Overlay != null)
            InvokeLater(ShowLocationCheck, LocationCheckDelay);
    }

    void ShowLocationCheck()
    {
        Overlay?.location.ShowGPSUseTip(true);
        // Muting suppresses only the window; the overlay tip above still shows. Unmuted, the
        // window opens 2 seconds after the push and closes 3 seconds later.
        if (GPSTestWindow.IsMuted)
            return;
        App.WindowManager.Open(WindowConst.GPSTestWindow);
        InvokeLater(() => Close(WindowConst.GPSTestWindow), LocationCheckTime);
    }
}
