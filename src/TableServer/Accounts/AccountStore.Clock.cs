using System.Text.Json.Nodes;

namespace Lumora.TableServer.Accounts;

/// <summary>
/// Logins on a computer whose clock has been set back. If it showed 2030 by mistake and was then corrected, days that count until 2030
/// would end at once; and if it is wrong only now, they must not be lost. So for some days the later time is kept beside the present one.
/// </summary>
public sealed partial class AccountStore
{
    internal const int DaysToTrustClock = 3;

    /// <summary>The account note with the later time that the clock has shown, and the day by the present clock when that was noticed.</summary>
    const string LaterClockNote = "laterClock";

    /// <summary>The Unix second from which days count that a player is given now, so that they outlast an evening with a late clock.</summary>
    internal long StartOfGift(long uid) => Math.Max(Now, (long?)Find(uid)?.Notes[LaterClockNote]?["time"] ?? 0) / 1000;

    void CompareClocks(Account account)
    {
        var today = LocalDay.Of(Now);
        if (account.Notes[LaterClockNote] is not { } later)
        {
            if (Now < account.LastLogin)
                SetNote(account.Uid, LaterClockNote, new JsonObject { ["time"] = account.LastLogin, ["noticed"] = today });
            return;
        }
        var isTrusted = today - (long)later["noticed"]! >= DaysToTrustClock;
        if (Now < (long)later["time"]! && !isTrusted)
            return;
        SetNote(account.Uid, LaterClockNote, null);
        // An account cannot be younger than now, unless the clock ran ahead when it was opened.
        database.Run("UPDATE accounts SET created = min(created, $2) WHERE uid = $1", account.Uid, Now);
    }
}
