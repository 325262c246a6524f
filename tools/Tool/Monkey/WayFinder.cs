using Lumora.Client.Economy;
using Lumora.Client.Framework;
using Lumora.Client.Lobby;

namespace Lumora.Tool.Monkey;

/// <summary>Looks for the way on as a sensible person does. When it finds none, the player is stuck.</summary>
sealed class WayFinder(RecordedClient client)
{
    // Names of buttons, or their captions; the most wanted first.
    static readonly string[] login = ["知道了", "gameLegalToggle", "OfficialWeixinLogin"],
        waysOut =

        [
            "closeBtn",
            "BtnClose",
            "backBtn",
            "收下",
            "hostNo",
            "残忍离开",
            "退出",
            "quitBtn",
            "btnLeave",
            "leaveBtn",
            "btnSummary",
            "sureBtn",
            "btnOk",
            CancelSearch,
            "cancelBtn",
            "PassBtn",
            "exitBtn",
            "BtnCloseBg",
            "leaveBtnGroup",
            "MaskBg",
        ],
        waysIntoMatch =
        ["QuickStartBtn", "sureBtn", "免费领取", "收下", "btnOk", "看视频领", "payBtn", "PassBtn", CancelSearch, "closeBtn", "MaskBg"],
        answersAtTable =

        [
            "ZiMoBtn",
            "HuBtn",
            "GangBtn",
            "PengBtn",
            "Grp#",
            "PassBtn",
            "startBtnGroup",
            "btnReplay",
            "readyBtn",
            "multyStart",
            "收下",
            "拒绝",
            "sureBtn",
            "closeBtn",
            "hostNo",
            "BtnClose",
            "cancelBtn",
            "ChangeCardWindow/btn",
            "suits#",
            "autoPlayNode/Button",
            "backBtn",
            "MaskBg",
        ];

    const string CancelSearch = "退出匹配";
    const int Unwanted = 60;

    readonly Dictionary<string, int> heard = [],
        tried = [];
    double searching;

    /// <summary>What the game said most often during the last search.</summary>
    public string Refrain => heard.Count == 0 ? client.See(() => Sight.Place) : heard.MaxBy(said => said.Value).Key;

    public bool IsHome =>
        client.See(() => Sight.Scene == SceneConst.Hall && Sight.Windows.TrueForAll(window => window is ToastWindow))
        && client.Pressables().Exists(each => each.Path.EndsWith("QuickStart/QuickStartBtn", StringComparison.Ordinal));

    /// <summary>Goes back to the lobby and closes all windows there.</summary>
    public bool GoHome()
    {
        for (var started = Begin(); ; )
        {
            if (IsHome)
            {
                client.Do("advance 1.5");
                if (IsHome)
                    return true;
            }
            var passed = client.Played - started;
            // A running round may go on to its end, when nothing else leads out.
            if (passed > 400 && (client.Watch.Standstill > 120 || passed > 3600))
                return false;
            Try(waysOut, despairs: passed > 100);
        }
    }

    /// <summary>Begins a coin match from the lobby and waits for its deal.</summary>
    public bool BeginMatch()
    {
        var rich = false;
        for (var started = Begin(); client.Played - started < 360; )
        {
            if (client.See(() => Sight.Scene == SceneConst.Game && Sight.Tiles() != 0))
                return true;
            if (!rich && client.Played - started > 60)
                rich = client.Do("""server {"lever":"balance","currency":"Coin","amount":20000}""");
            Try(waysIntoMatch, despairs: client.Played - started > 150);
        }
        return false;
    }

    /// <summary>Answers whatever the frozen table asks and tries each tile, until something moves.</summary>
    public bool PlaysOn()
    {
        for (var started = Begin(); client.Played - started < 120; )
        {
            Try(answersAtTable, despairs: false);
            // In the shop, which may lie over the table, the same places buy something.
            for (var x = 1220; x > 40 && client.Watch.IsFrozen && !client.See(Sight.Has<ShopWindow>); x -= 88)
                client.Do($"click {x},660", "advance 0.3", $"click {x},660", "advance 0.3");
            if (!client.Watch.IsFrozen)
                return true;
        }
        return false;
    }

    double Begin()
    {
        heard.Clear();
        tried.Clear();
        return client.Played;
    }

    /// <summary>Presses what is wanted most and was tried least; anything else only in despair.</summary>
    void Try(string[] wanted, bool despairs)
    {
        if (client.HasQuit)
            client.Do("restart");
        var offered = client.Pressables();
        if (client.See(() => Sight.Message) is { Length: > 0 } message)
            heard[message] = heard.GetValueOrDefault(message) + 1;
        if (!client.See(Sight.Has<NewMatchWindow>))
            searching = client.Played;
        // Who waits for a match gives up only when none comes for a minute.
        if (wanted == waysIntoMatch && client.Played - searching < 60)
            offered.RemoveAll(each => each.Caption == CancelSearch);
        if (client.See(() => Sight.Scene == SceneConst.Loading))
            wanted = [.. login, .. wanted];
        if (!despairs)
            offered.RemoveAll(each => Rank(each) == Unwanted);
        if (offered.MinBy(each => tried.GetValueOrDefault(each.Path) * 5 + Rank(each)) is { } next)
        {
            tried[next.Path] = tried.GetValueOrDefault(next.Path) + 1;
            client.Do($"click {next.Address}");
        }
        client.Do("advance 0.8");

        int Rank(Pressable each) => Array.FindIndex(wanted, name => Fits(each, name)) is >= 0 and var place ? place : Unwanted;
    }

    static bool Fits(Pressable each, string name) =>
        each.Caption == name
        || each.Path.EndsWith(name, StringComparison.Ordinal)
        || each.Path.Contains(name + "/", StringComparison.Ordinal);
}
