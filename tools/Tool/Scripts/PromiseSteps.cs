/*
 * Checks that gains and prices match the amounts that the player could read, that no lobby reward
 * is paid out when none is due, and that red points sit only where expected. The checks on amounts
 * share a snapshot: possessions are stored in ownedThen, something happens, and Changes compares
 * the server's accounts with that snapshot. So "read" must come before the action and "kept" after
 * it. The possessions come from the server's data and not from the screen.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Lumora.Client.Economy;
using Lumora.Client.Framework;
using Lumora.Client.Login;
using Lumora.Client.Net;
using Lumora.Engine;
using Lumora.Engine.Ui;
using Protocol;

namespace Lumora.Tool.Scripts;

/// <summary>Steps that hold the game to what it says: the amounts that it shows, and its red points.</summary>
sealed class PromiseSteps(ScriptClient client)
{
    /// <summary>Larger values of the bag are not a number of things but the moment until which one is owned, in Unix seconds.</summary>
    const long LargestCount = 1_000_000_000;

    /// <summary>What the lobby can offer without a video, and the values with which it is asked for.</summary>
    static readonly (string Path, string Key, int[] Values)[] gifts =
    [
        (UrlData.APP_DAILY_SIGNIN_GET_REWARD, "video", [0]),
        (UrlData.GET_NEW_USER_AWARD, "day", [.. Enumerable.Range(1, 7)]),
        (UrlData.GetFreeGoldAward, "", [0]),
        (UrlData.GetFreeBeanAward, "", [0]),
        (UrlData.GetReliefAward, "gettype", [0]),
        (UrlData.GetBeanReliefAward, "gettype", [0]),
        (UrlData.GetNobleReward, "level", [.. Enumerable.Range(1, 5)]),
        (UrlData.CarnivalGetReward, "", [0]),
        (UrlData.GetAppGuideRegAward, "", [0]),
        (UrlData.GetAppGuideDayAward, "", [0]),
        (UrlData.GetAppGuideAward, "", [0]),
    ];

    /// <summary>Claims that take more than a press in the lobby: a price, a video, a code, a choice or an empty purse at the table.</summary>
    static readonly string[] others =
    [
        UrlData.GetFreeLifeAward,
        UrlData.HttpReliefAward,
        UrlData.SelectAvatar,
        UrlData.BUY_CLOTH,
        UrlData.EXCHANGE_CARNING_REWARD,
        UrlData.GOLD_TO_BEAN,
        UrlData.BUY_ROUND_GPS,
    ];

    /// <summary>
    /// Number texts found by the last "read", with their unit but without a sign.
    /// </summary>
    readonly HashSet<string> amountsRead = [];
    /// <summary>
    /// The baseline for Changes. Both "read" and "nothing-due" overwrite it, so a "nothing-due"
    /// between "read" and "kept" would spoil the comparison.
    /// </summary>
    Dictionary<int, long> ownedThen = [];

    [Step("read", "the player reads the amounts on the screen; see \"kept\"")]
    void Read(string _)
    {
        amountsRead.Clear();
        // A number keeps its decimals and one unit sign: "1.5万 + 20" gives "1.5万" and "20". Signs
        // and other characters are left out, and a number with thousands separators falls into
        // pieces.
        foreach (var text in Stage.Current.FindComponents<Text>())
            amountsRead.UnionWith(Regex.Matches(text.Plain, @"\d+(\.\d+)?[万亿]?").Select(amount => amount.Value));
        // Taken together with the texts, so that later changes are measured from the moment of
        // reading.
        ownedThen = Owned();
    }

    [Step(
        "kept",
        "since \"read\" the player has gained something, and each gain and each price is an amount that he had read.\n"
            + "An open reward window names all gains"
    )]
    void Kept(string _)
    {
        var changes = Changes();
        if (!changes.Exists(change => change.Amount > 0))
            throw new ArgumentException("he has gained nothing");
        // Losses are checked as well, since a price must have been readable too. The sign is
        // dropped because the amounts read have none, and one matching way of writing is enough.
        foreach (var (goods, amount) in changes)
            if (!Writings(Math.Abs(amount)).Any(amountsRead.Contains))
                throw new ArgumentException($"he had not read that {goods} changes by {amount}, only {string.Join(' ', amountsRead)}");
        // Without an open reward window the step ends here, with the amounts already checked.
        if (App.WindowManager.GetWindow<RewardWindow>(WindowConst.ClaimReward) is not { } window)
            return;
        // An item shows either a count or a time; the time label is read when the count is hidden.
        var shown = window
            .Object.GetComponentsInChildren<RewardItem>()
            .Select(item => (item.Num.Object.Active ? item.Num : item.itemTime).Plain);
        var gained = changes.Where(change => change.Amount > 0).Select(Written);
        // Both sides are sorted, so the order in the window does not matter, but a gain that is
        // missing or listed twice still fails.
        if (!shown.Order(StringComparer.Ordinal).SequenceEqual(gained.Order(StringComparer.Ordinal)))
            throw new ArgumentException($"the window says {string.Join(", ", shown)}; he has gained {string.Join(", ", gained)}");
    }

    [Step("claim BUTTON", "clicks the button and takes the reward that it brings, as the screen has promised it: \"read\", then \"kept\"")]
    void Claim(string button)
    {
        // The order matters. The amounts must be read before the click changes screen and purse,
        // and "kept" must run before claimBtn is clicked, because it compares the window's items
        // only while the window is open.
        client.Do("read");
        client.Do($"click {button}");
        client.Do("wait RewardWindow 10");
        client.Do("advance 0.6");
        client.Do("kept");
        client.Do("purse");
        client.Do("click RewardWindow/claimBtn");
        client.Do("gone RewardWindow");
    }

    [Step("nothing-due", "the player asks the server for each reward that the lobby can offer without a video, and gets none")]
    void NothingDue(string _)
    {
        // Every claim path declared in the client must stand in one of the two lists. A newly
        // added claim therefore stops the step until someone has sorted it in.
        string[] unknown = [.. DeclaredClaims().Except(gifts.Select(gift => gift.Path)).Except(others)];
        if (unknown.Length > 0)
            throw new ArgumentException($"name in {nameof(PromiseSteps)}.cs, as a gift or among the others: {string.Join(", ", unknown)}");
        foreach (var (path, key, values) in gifts)
        foreach (var value in values)
        {
            // A fresh baseline for each request, so that a change is put down to the very path and
            // value that caused it.
            ownedThen = Owned();
            var answered = false;
            Dictionary<string, object?> arguments = key == "" ? [] : new() { [key] = value };
            // The callback ignores the content of the reply; the verdict comes from the stored
            // possessions.
            App.Http.Send("nothing-due", path, arguments, true, HttpPriority.Click, _ => answered = true);
            client.Driver.Until(() => answered, 5);
            if (Changes() is [var (goods, amount), ..])
                throw new ArgumentException($"{path} {key} {value} still gave {amount} of {goods}");
        }
    }

    /// <summary>The paths of all fields of type <see cref="Claim{T}"/> in the client.</summary>
    static IEnumerable<string> DeclaredClaims() =>
        typeof(Claim<>)
            .Assembly.GetTypes()
            .Where(type => !type.ContainsGenericParameters)
            .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
            .Where(field => field.FieldType.IsGenericType && field.FieldType.GetGenericTypeDefinition() == typeof(Claim<>))
            .Select(field =>
                (string)field.FieldType.GetProperty("Path", BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(field.GetValue(null))!
            );

    [Step("red-points [NAME…]", "there are red points on these buttons, and on no others")]
    void RedPoints(string names)
    {
        var wanted = names.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        List<string> shown = [];
        // The last list found is kept in shown, so that the error names the points of the final
        // attempt.
        if (!client.Driver.Until(() => Agree(shown = Shown()), 3))
            throw new ArgumentException($"there are red points on: {string.Join(", ", shown)}");

        // Checks both directions: each point must lie under a wanted name, and each wanted name
        // must have a point. Names match whole parts of the path, so "Shop" does not match
        // "Lobby/ShopBar". Without names, only a screen free of red points agrees.
        bool Agree(List<string> points) =>
            points.TrueForAll(path => wanted.Any(path.Split('/').Contains))
            && wanted.All(name => points.Exists(path => path.Split('/').Contains(name)));

        // The point is a picture placed inside its button, so the parent's path tells which button
        // it marks.
        static List<string> Shown() =>
            [
                .. Stage
                    .Current.FindComponents<Image>()
                    .Where(image => image.Sprite == "point")
                    .Select(image => image.Transform.Parent!.Path),
            ];
    }

    /// <summary>
    /// Builds a new dictionary each time, so a stored snapshot does not move with later bookings.
    /// The bag gives the items; the four currencies are set from the account under their reward ids
    /// and win over an item with the same id.
    /// </summary>
    Dictionary<int, long> Owned()
    {
        var account = client.Game.Accounts.Find(GameContext.Uid)!;
        return new(client.Game.Accounts.Items(account.Uid))
        {
            [(int)RewardType.Coin] = account.Coin,
            [(int)RewardType.Bean] = account.Bean,
            [(int)RewardType.Diamond] = account.Diamond,
            [(int)RewardType.Ticket] = account.Ticket,
        };
    }

    /// <summary>What has changed since the player read the screen; of things that are owned for a time, by how many days.</summary>
    List<(int Goods, long Amount)> Changes()
    {
        var now = PlayerInfoMgr.ServerSeconds;
        // For a timed item the days count from its old end, or from now if that has passed. With
        // now at 1,700,000,000, an old end of 1,699,000,000 and a new one of 1,700,604,800, the
        // gain is 604,800 seconds, or 7 days. Counted from the old end it would be 19 days.
        return
        [
            .. Owned()
                .Select(owned => (Goods: owned.Key, After: owned.Value, Before: ownedThen.GetValueOrDefault(owned.Key)))
                .Where(each => each.After != each.Before)
                .Select(each => (each.Goods, IsTime(each) ? Days(each.After - Math.Max(each.Before, now)) : each.After - each.Before)),
        ];

        // Ids up to that of Bean are amounts however large they grow, so a rich player's beans are
        // not taken for a date.
        static bool IsTime((int Goods, long After, long Before) each) => each.Goods > (int)RewardType.Bean && each.After > LargestCount;

        // Rounding absorbs the seconds that pass between the gain and the check: 604,795 seconds
        // still make 7 days.
        static long Days(long seconds) => (long)Math.Round(seconds / 86_400d);
    }

    /// <summary>
    /// The same amount may stand on the screen in full or shortened with a unit, in either of two
    /// forms; any of them counts as read.
    /// </summary>
    static IEnumerable<string> Writings(long amount) =>
        [$"{amount}", App.StringUtils.ConvertToChineseUnit(amount), App.StringUtils.ConvertToChineseUnit(amount, 2)];

    /// <summary>As the reward window writes it.</summary>
    static string Written((int Goods, long Amount) gain) =>
        UserClothMgr.Instance.GetItem(gain.Goods) != null ? $"{gain.Amount}天" : App.StringUtils.ConvertToChineseUnit(gain.Amount, 2);
}
