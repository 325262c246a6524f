/*
 * Carries out the two ways of sharing a friend room that shareWx chooses between. For the text,
 * CopyRoom parks the form in the stage's pending state and asks the server to store its fields;
 * ShareCopy picks the form up when the answer arrives and builds the link from the returned key.
 * The card needs no such round trip and is sent at once with a picture of the table.
 */
using System.Text;

namespace Lumora.Client.Platform;

/// <summary>The two invitations to a friend room: a text to paste and a card with a picture.</summary>
public static partial class ShareUtils
{
    /// <summary>Shares the text with its short link, once the server has stored the room's data under a key.</summary>
    public static void ShareCopy(object? answer)
    {
        // Without a parked form the answer is ignored. The form is cleared before use, so a
        // further answer does nothing until CopyRoom parks another.
        if (State.ShareCopyParam is not { } form)
            return;
        State.ShareCopyParam = null;
        var key = Json.Parse(answer).Get("data").Text("strkey");
        var link = $"{BaseShareUrl}{ShareForm.CopiedRoomPage}key={key}&isDebug={GlobalConst.Env == EnvName.GameOuter}";
        var text = Invitation.Write(form.Text("title"), form.Text("des"), link);
        if (WeChatController.Instance.IsWeChatAppInstalled() && GameUtils.isShareOpen())
            WeChatController.Instance.ShareTxtToWX(text);
        else
        {
            // Reached when the app is not installed or sharing is closed; the same text goes to
            // the clipboard instead.
            CopiedTexts.Copy(text);
            GameUtils.ToastTips("邀请已复制，粘贴给好友即可", 2);
        }
    }

    /// <summary>The title of the room card: game, length, players, horses and room number.</summary>
    public static string GetShareStr()
    {
        var room = TableNow.Model?.homeInfo;
        var rules = Json.Parse(room?.HomeConfig);
        var (rounds, players) = (rules.Int("roundNum", 4), rules.Int("playerNum", 4));
        var text = $"{GameUtils.GetCategroyDes((GameType)(room?.Category ?? 0))} {rounds}局 {players}人 {HorseNote(rules)}";
        if (PlayerInfoMgr.Instance.loginData != null)
            text += $" 房号:{room?.HomeId ?? 0}";
        if (PlayerInfoMgr.Instance.curServerConfigInfo != null)
            text += " 防作弊";
        return text;
    }

    /// <summary>
    /// The first matching rule wins: numbericHorse 1, then a nonzero buyHorseType, then birdNum,
    /// then horseNum alone. With buyHorseType 2 and horseNum 4 the note is " 买4马"; with
    /// buyHorseType 0 and birdNum 3 it is " 抓3鸟".
    /// </summary>
    static string HorseNote(JsonNode? rules)
    {
        var horses = rules.Has("horseNum") ? $" 买{rules.Text("horseNum")}马" : "";
        if (Is("numbericHorse", 1))
            return "数字马 ";
        if (rules.Has("buyHorseType") && !Is("buyHorseType", 0))
            return Is("buyHorseType", 1) || Is("horseNum", 0) ? " 无马 " : horses;
        if (rules.Has("birdNum"))
            return Is("birdNum", 0) ? " 无鸟" : $" 抓{rules.Text("birdNum")}鸟";
        return Is("horseNum", 0) ? " 无马" : horses;

        // Only a JSON number can match, so the string "0" is not taken for zero.
        bool Is(string key, int value) => rules.Get(key).Is(JsonValueKind.Number) && rules.Double(key) == value;
    }

    static void CopyRoom(ShareForm form, string type)
    {
        State.ShareCopyParam = form;
        App.MessageCenter.AddListener(HttpMsg.SaveCache, ShareCopy);
        var info = new JsonObject();
        // The nickname is stored as Base64 of its UTF-8 bytes, so "Ab" becomes "QWI=" and whoever
        // reads the stored data must decode it. Other values are stored as plain text, null as
        // empty text.
        foreach (var key in form.Keys)
            info[key] = key == "nickname" ? Convert.ToBase64String(Encoding.UTF8.GetBytes(form.Text(key))) : form.Text(key);
        MahjongHttpCmd.SaveCache(info.ToPlainText(), type == ShareKind.ClubRoom ? 1 : -1);
    }

    static void ShareCard(ShareForm form)
    {
        // The card's picture comes from the table overlay, so without one nothing is shared.
        if (TableNow.Overlay is not { } overlay)
            return;
        WeChatController.Instance.ShareMiniToWX(
            form.Text("url"),
            Convert.ToBase64String(overlay.shareCard.ScreenShot_ReadPixelsWithCamera()),
            $"?title={form.Text("title")}&homeId={form.Text("roomId")}&type=friendRoom&roomLimit={form.Text("roomLimit")}",
            GetShareStr(),
            form.Text("des"),
            MiniProgram.Id,
            Settings.DeliveryHost + "/test/friendRoomShare2.jpg",
            "0"
        );
    }
}
