/*
 * Collects the fields of a share and picks the page that displays them. Of creates the form, adds
 * the fields common to a platform or kind, and leaves the rest to AddGame or AddRoom. ShareUtils
 * then joins the fields into a query in insertion order, so moving an assignment changes the link.
 */
namespace Lumora.Client.Platform;

/// <summary>The fields of one share, in the order in which its page's query lists them.</summary>
public sealed class ShareForm : OrderedDictionary<string, object?>
{
    /// <summary>The page that a pasted room text leads to.</summary>
    public const string CopiedRoomPage = "share_2.html?";

    const string GamePage = "share_1.html?",
        ClubPage = "share_3.html?",
        LobbyPage = "share_4.html?",
        RoomCardPage = "share_6.html?";

    /// <summary>The page that shows this share, with the "?" of its query.</summary>
    public string Page { get; private set; } = "";

    /// <summary>
    /// A missing key and a null value both read as empty text, so callers need no check of their
    /// own.
    /// </summary>
    public string Text(string key) => this.GetValueOrDefault(key)?.ToString() ?? "";

    /// <summary>Builds the form of a kind of share; null for an unknown kind.</summary>
    public static ShareForm? Of(string type, Dictionary<string, object?> data, int scene)
    {
        var form = new ShareForm();
        // A club invitation carries all its data over unchanged, and this runs first so that those
        // fields precede the channel added below.
        if (type == ShareKind.Club)
            foreach (var (key, value) in data)
                form[key] = value;
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Android)
            form["android_channel"] = Android.GetChannel();
        switch (type)
        {
            case ShareKind.Lobby or ShareKind.NewPlayer or ShareKind.Game:
                // The default kind sends an empty avatar even when the data holds one; the other
                // two take it from the data.
                form.AddGame(type, type == ShareKind.Game ? "" : data.GetValueOrDefault("avatar"), scene);
                return form;
            case ShareKind.Room or ShareKind.ClubRoom:
                form.AddRoom(type, data, scene);
                return form;
            case ShareKind.Club:
                form.Page = ClubPage;
                return form;
            default:
                return null;
        }
    }

    void AddGame(string type, object? avatar, int scene)
    {
        Page = type == ShareKind.Lobby ? LobbyPage : GamePage;
        this["nickname"] = "昵称";
        this["avatar_url"] = avatar;
        this["title"] = "翠岭广东麻将";
        this["des"] = "广东人自己的麻将游戏，简单好玩，随时随地组局，亲们赶快加入吧，点击下载。";
        this["scene"] = scene;
        this["invite_uid"] = GameContext.Uid;
        this["type"] = type;
    }

    void AddRoom(string type, Dictionary<string, object?> data, int scene)
    {
        var title = data.GetValueOrDefault("title")?.ToString() ?? "";
        // The presence of the key decides here, whatever its value: even a false "IsCopy" leads to
        // the page for copied rooms.
        Page = data.ContainsKey("IsCopy") ? CopiedRoomPage : RoomCardPage;
        this["channel"] = data.GetValueOrDefault("channel");
        this["roomLimit"] = data.GetValueOrDefault("roomLimit");
        this["nickname"] = data.GetValueOrDefault("ownerName");
        // Takes the text before the first space: "A B C" gives "A". A title without a space is
        // used whole, and an empty one gives an empty field.
        this["gameType"] = title.Split(' ')[0];
        this["gameNum"] = $"{data.GetValueOrDefault("roundNum")}局";
        this["title"] = title;
        this["des"] = data.GetValueOrDefault("des");
        this["roomId"] = data.GetValueOrDefault("roomId");
        this["scene"] = scene;
        this["page"] = 1;
        this["type"] = type;
        // Copied only when present, because shareWx tells three cases apart: true sends the text,
        // a missing key sends the card, and any other value sends a web page link.
        if (data.TryGetValue("IsCopy", out var isCopy))
            this["IsCopy"] = isCopy;
    }
}
