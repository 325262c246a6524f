/*
 * Prepares invitations and passes them to ShareUtils. The caller's "type" entry selects the kind;
 * for a room, the title, description and number are first built from the open room and its JSON
 * rules. The dictionary is changed in place and then handed on, so the caller sees the added
 * entries.
 */
namespace Lumora.Client.Helpers;

/// <summary>Invitations to the game and to a friend room.</summary>
public static partial class GameUtils
{
    /// <summary>
    /// On iOS the server's switch is not consulted. Elsewhere it must be exactly 1, and missing
    /// login data counts as closed.
    /// </summary>
    public static bool isShareOpen() =>
        App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios || PlayerInfoMgr.Instance.loginData?.sw?.shareOpen == 1;

    /// <summary>Hands a prepared share to the messaging platform; its "type" decides what is added.</summary>
    public static void share(Dictionary<string, object?> obj)
    {
        string kind;
        switch (obj.GetValueOrDefault("type")?.ToString())
        {
            case ShareKind.Room:
                // These entries overwrite any "title", "des" or "roomId" that the caller has set.
                foreach (var (key, text) in GetShareStr())
                    obj[key] = text;
                // A room share outside a friend game gets the empty kind, for which ShareForm.Of
                // gives null. Otherwise a positive GroupId selects the club kind, and a missing
                // room falls through to the plain one.
                kind =
                    GetHomeType() != HomeType.FriendGame ? ShareKind.None
                    : Room?.GroupId > 0 ? ShareKind.ClubRoom
                    : ShareKind.Room;
                break;
            case ShareKind.NewPlayer:
                kind = ShareKind.Game;
                break;
            case ShareKind.ClubRoom:
                kind = ShareKind.ClubRoom;
                break;
            default:
                return;
        }
        ShareUtils.share(kind, obj, 0);
    }

    /// <summary>The invitation to the open friend room; its room number is what the clipboard is searched for.</summary>
    public static Dictionary<string, object?> GetShareStr()
    {
        var room = Room;
        var rules = Json.Parse(room?.HomeConfig);
        // Only 4, 8, 16 and 32 are written out; 8 gives "8局", while 5 leaves the brackets in the
        // title empty.
        var rounds = Rule("roundNum") is var count and (4 or 8 or 16 or 32) ? $"{count}局" : "";
        var ghosts = (WildRule)Rule("openGhostType") switch
        {
            WildRule.None => "无鬼",
            WildRule.White => "白板做鬼",
            WildRule.Red => "红中做鬼",
            WildRule.Next => "翻鬼",
            WildRule.NextTwo => "翻双鬼",
            WildRule.Flowers => "花牌做鬼",
            _ => "",
        };
        var dealer = Rule("confirmDealer") switch
        {
            1 => "随机坐庄",
            2 => "房主坐庄",
            _ => "",
        };
        var change = Rule("roundDealer") switch
        {
            2 => "赢家坐庄",
            1 => "逆时针轮换",
            _ => "",
        };
        var help = Rule("systemCountdownTime") != 0 ? $"托管{rules.Get("systemCountdownTime")}秒" : "无托管";
        // Empty options are filtered out before joining, so no separator is doubled. Four players,
        // a countdown of 15, red wilds, dealer 1 and an unlisted roundDealer give
        // "4人、托管15秒、红中做鬼、随机坐庄".
        string[] options = [$"{rules.Get("playerNum")}人", help, ghosts, dealer, change];
        return new()
        {
            ["title"] =
                $"{PlayerInfoMgr.Instance.loginData?.userInfo.nickname}{Invitation.Invites}{GetCategroyDes((GameType)(room?.Category ?? 0))} {Invitation.RoomMark}{room?.HomeId ?? 0}（{rounds}）",
            ["des"] = string.Join('、', options.Where(option => option != "")),
            ["roomId"] = room?.HomeId ?? 0,
        };

        int Rule(string name) => GetIntFromJson(rules, name);
    }
}
