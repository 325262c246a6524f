using System.Globalization;
using System.Text.Json.Nodes;
using Lumora.Client.Platform;

namespace Lumora.Desktop.Host;

/// <summary>
/// Sharing without a messenger: text goes to the clipboard, pictures go to the pictures folder, and the player is notified.
/// </summary>
public sealed partial class DesktopHost
{
    const int Words = 1,
        Picture = 2,
        Page = 3,
        Invitation = 4;

    /// <summary>Stands with a page in place of its description, which speaks of a download. No room is open yet.</summary>
    const string RoomFollows = "一起来打麻将吧！我开好房间，就把牌桌上的邀请发给你：复制那条消息，再打开游戏，就能进来";

    void Share(JsonNode? share)
    {
        string text = ForFriends(Text(share, "text")),
            page = ForFriends(Escaped(Text(share, "sharePath"))),
            picture = Text(share, "imagePath");
        var type = int.TryParse(Text(share, "shareType"), out var number) ? number : 0;
        if (IsPrivate && type != Picture)
        {
            var later = share?.DeepClone();
            answers.Enqueue(() => OfferToOpen(later));
            if (IsOurs(picture))
                File.Delete(picture);
            return;
        }
        switch (type)
        {
            case Words:
                Copy(text, "已复制，粘贴给好友即可");
                break;
            case Picture:
                Toast(KeepPicture(picture) is { } kept ? $"图片已保存：{kept}" : "图片没有保存，请检查磁盘空间和文件夹权限");
                break;
            case Page:
                Copy($"{Text(share, "title")}\n{RoomFollows}\n{page}", "已复制，粘贴给好友即可");
                break;
            case Invitation:
                Copy(
                    Client.Login.Invitation.Write(Between(Text(share, "path"), "?title=", "&homeId="), text, page),
                    "邀请已复制，粘贴给好友即可"
                );
                if (IsOurs(picture))
                    File.Delete(picture);
                break;
        }
    }

    /// <summary>Chat programs cut a link at the first blank.</summary>
    static string Escaped(string page) => Uri.TryCreate(page, UriKind.Absolute, out var link) ? link.AbsoluteUri : page;

    void Copy(string text, string toast)
    {
        CopiedTexts.Copy(text);
        Toast(toast);
    }

    /// <summary>Moves a picture to the player's pictures folder and returns its location; null when the disk is full or refuses it.</summary>
    string? KeepPicture(string file)
    {
        if (!IsOurs(file))
            return null;
        Span<byte> head = stackalloc byte[4];
        using (var opened = File.OpenRead(file))
            opened.ReadAtLeast(head, head.Length, throwOnEndOfStream: false);
        var ending = head.SequenceEqual<byte>([0x89, (byte)'P', (byte)'N', (byte)'G']) ? ".png" : ".jpg";
        var kept = Path.Combine(
            stage.Host.PicturesFolder,
            $"share_{stage.Host.System.Now.LocalDateTime.ToString("yyyyMMdd_HHmmss", CultureInfo.InvariantCulture)}{ending}"
        );
        try
        {
            File.Move(file, kept, overwrite: true);
            return kept;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            stage.Log.Warn($"A picture was not saved: {e.GetType().Name}");
            return null;
        }
    }

    /// <summary>Only what the game itself has written may be moved or deleted.</summary>
    bool IsOurs(string file) =>
        file.Length > 0
        && File.Exists(file)
        && Path.GetFullPath(file)
            .StartsWith(Path.GetFullPath(stage.Host.DataFolder) + Path.DirectorySeparatorChar, StringComparison.Ordinal);

    static string Between(string text, string from, string to)
    {
        var start = text.IndexOf(from, StringComparison.Ordinal);
        if (start < 0)
            return "";
        start += from.Length;
        var end = text.IndexOf(to, start, StringComparison.Ordinal);
        return end < 0 ? text[start..] : text[start..end];
    }
}
