using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>Player profiles: changing nickname and avatar, and other players' cards.</summary>
sealed class Profile(AccountStore accounts, People people, RoundHistory history, Tables tables) : IFeature
{
    const int WrongLength = 5001,
        Forbidden = 5002,
        UsedUp = 50003;

    /// <summary>One visible letter can carry any number of combining marks; this leaves room for twelve emoji with a skin tone.</summary>
    const int MostChars = 48;

    /// <summary>How many players one request may ask for.</summary>
    const int MostPlayers = 200;

    /// <summary>The notes that hold the month of a player's last change.</summary>
    internal const string NameMonth = "renamedIn",
        PortraitMonth = "portraitChangedIn";

    /// <summary>The note that holds what a guest was on his own server when he came last.</summary>
    const string IntroducedAs = "introducedAs";

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/user/modify-header", ChooseFace, forGuests: true);
        paths.On(
            "wechat/set-userinfo",
            request =>
            {
                // The request also carries balances, which are ignored: a client must not set them.
                if (request.Number("gender") is (1 or 2) and var sex)
                {
                    accounts.SetSex(request.Uid, (int)sex);
                    accounts.AfterCommit(() => tables.PersonaChanged(request.Uid));
                }
                return Paths.Ok();
            },
            forGuests: true
        );
        paths.On(
            "vmr/user/user-info-list",
            request => Paths.Ok(new JsonObject { ["userInfoList"] = new JsonArray(Named(request["uids"]).Select(Card).ToArray()) })
        );
        paths.On(
            "vmr/quick-users-info/get",
            request =>
            {
                var found = new JsonObject();
                foreach (var player in Named(request["uids"]))
                    found[player.Uid.ToString(CultureInfo.InvariantCulture)] = Configurations.Write(Card(player)!);
                return Paths.Ok(new JsonObject { ["res"] = found });
            }
        );

        routes.On("stage.player.modify_nickname", Rename, forGuests: true);
        routes.On("home.home.record_info", (player, request) => player.Send(Figures(request.ReqHomeUserRecordInfo?.TargetUid ?? 0)));
    }

    /// <param name="what"><see cref="NameMonth"/> or <see cref="PortraitMonth"/>.</param>
    internal static bool MayChange(Account player, string what, AccountStore accounts) => player.Note(what, "") != ThisMonth(accounts);

    static string ThisMonth(AccountStore accounts) => Answers.Time(accounts.Now)[..7];

    JsonNode ChooseFace(WebRequest request)
    {
        var face =
            request["header"].StartsWith("avatar", StringComparison.Ordinal)
            && int.TryParse(request["header"]["avatar".Length..], out var number)
                ? number
                : -1;
        if (people.Picture(face) is not { } picture)
            return Paths.Refuse();
        // The client asks again when an answer was late.
        if (accounts.AddressOf(picture) is var address && request.Player!.Avatar == address)
            return Paths.Ok(new JsonObject { ["header"] = address });
        if (!MayChange(request.Player, PortraitMonth, accounts))
            return Paths.Refuse(UsedUp, "本月修改次数已用完哦~");
        accounts.SetAvatar(request.Uid, picture);
        accounts.SetNote(request.Uid, PortraitMonth, ThisMonth(accounts));
        accounts.AfterCommit(() => tables.PersonaChanged(request.Uid));
        return Paths.Ok(new JsonObject { ["header"] = accounts.Find(request.Uid)!.Avatar });
    }

    void Rename(IPlayerLink player, PbMessage request)
    {
        var name = request.ReqStageModifyNickname?.Nickname.Trim() ?? "";
        var refusal =
            FaultOf(name) is var fault and not 0 ? fault
            : !MayChange(accounts.Find(player.Uid)!, NameMonth, accounts) ? UsedUp
            : 0;
        if (refusal != 0)
        {
            player.Send(new PbMessage { ResCode = refusal });
            return;
        }
        accounts.Rename(player.Uid, name);
        accounts.AfterCommit(() => tables.PersonaChanged(player.Uid));
        accounts.SetNote(player.Uid, NameMonth, ThisMonth(accounts));
        player.Send(new PbMessage { ResStageModifyNickname = new() { Ret = 1 } });
    }

    /// <summary>
    /// Gives a guest what he is on his own server, the first time and whenever he has changed it there. What he changes here stays until
    /// then.
    /// </summary>
    internal void Introduce(long uid, string name, string picture, long gender)
    {
        if (name.Length == 0)
            return;
        // Anybody may send any text, so only what can be taken over is stored.
        name = FaultOf(name.Trim()) == 0 ? name.Trim() : "";
        var sex = people.SexOf(picture);
        var self = $"{name} {(sex == null ? "" : picture)} {gender}";
        if (accounts.Find(uid)!.Note(IntroducedAs, "") == self)
            return;
        accounts.SetNote(uid, IntroducedAs, self);
        if (name.Length > 0)
            accounts.Rename(uid, name);
        if (sex is { } usual)
        {
            accounts.SetAvatar(uid, picture);
            accounts.SetSex(uid, gender is 1 or 2 ? (int)gender : usual);
        }
        accounts.AfterCommit(() => tables.PersonaChanged(uid));
    }

    /// <summary>Why nobody may have this name; 0 when it is allowed.</summary>
    static int FaultOf(string name) =>
        name.Length > MostChars || new StringInfo(name).LengthInTextElements is < 2 or > 12 ? WrongLength
        : name.EnumerateRunes().Any(IsForbidden) || HasPileOfMarks(name) || !VisibleText.SignsOf(name).Any() ? Forbidden
        : 0;

    /// <summary>Invisible signs could hide a name or turn the text around it. One of them joins emoji.</summary>
    static bool IsForbidden(Rune sign) =>
        Rune.IsControl(sign)
        || sign.Value is '<' or '>'
        || Rune.GetUnicodeCategory(sign) == UnicodeCategory.Format && sign.Value != '\u200D';

    /// <summary>Marks that combine with a letter can stretch it across the screen; no language needs more than two.</summary>
    static bool HasPileOfMarks(string name) => Regex.IsMatch(name, @"\p{M}{3}");

    PbMessage Figures(long uid)
    {
        var answer = new Res_Home_User_Record_Info { TargetUid = uid };
        foreach (var score in history.Scores(uid))
            answer.Info.Add(
                new Bean_User_Game_Record_Info
                {
                    Idx = answer.Info.Count + 1,
                    Category = score.Category,
                    DeskType = score.HomeType,
                    RoundCount = score.Rounds,
                    WinCount = score.Wins,
                    LoseCount = score.Losses,
                    MaxFan = score.BestMultiple,
                    FanId = score.BestFan,
                    Ghost = score.Ghosts,
                    WinCard = score.WinTile,
                    CardList = score.Hand,
                }
            );
        return new PbMessage { ResHomeUserRecordInfo = answer };
    }

    /// <summary>The players of a list such as "[11,12]" or "11,12,".</summary>
    IEnumerable<Account> Named(string uids) =>
        uids.Trim('[', ']')
            .Split(',', StringSplitOptions.RemoveEmptyEntries)
            .Take(MostPlayers)
            .Select(text => long.TryParse(text, out var uid) ? accounts.Find(uid) : null)
            .OfType<Account>()
            .DistinctBy(player => player.Uid);

    static JsonNode? Card(Account player) =>
        new JsonObject
        {
            ["uid"] = player.Uid,
            ["nickname"] = player.Nickname,
            ["avtarUrl"] = player.Avatar,
        };
}
