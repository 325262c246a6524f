/*
 * Checks what the player wears and what others see of it, and drives the dress-up screens and the
 * server's clock. The checks read the current stage, the managers and the login data, and throw
 * with the value they found when it differs. Those that depend on downloads poll through the
 * driver until a condition holds or a limit is reached.
 */
using Lumora.Client.Economy;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Lobby;
using Lumora.Client.Login;
using Lumora.Client.Table;
using Lumora.Engine;
using Lumora.Engine.World;

namespace Lumora.Tool.Scripts;

/// <summary>Steps for dress-up.</summary>
sealed class DressSteps(ScriptClient client)
{
    [Step("wears TEXT", "checks the worn items: desk KIND tiles SKIN effects DISCARD WIN frame ID bubble ID")]
    void Wears(string expected)
    {
        var table = WorldList.Of(Stage.Current).Gather(Stage.Current) ?? throw new ArgumentException("there is no table");
        // Only desk and tile skin are read from the table in the scene. The effects come from the
        // adorn manager, and frame and bubble from the login data, so those parts do not prove
        // what is drawn.
        var (worn, user) = (App.AdornManager, PlayerInfoMgr.Instance.loginData.userInfo);
        var shown = $"desk {table.Desk} tiles {table.Skin} effects {worn.ChuPaiEffect} {worn.HuPaiEffect} frame {user.av} bubble {user.bu}";
        if (shown != expected)
            throw new ArgumentException($"it shows {shown}");
    }

    [Step("sees-frame NAME ID", "the portrait of that client's player is shown, with the frame of this id")]
    void SeesFrame(string rest)
    {
        var (name, id) = rest.Split(' ') is [var other, var number]
            ? (other, int.Parse(number))
            : throw new ArgumentException("write a name and an id");
        var owner = 0L;
        // The uid depends on which client is current, so it is read inside the other client's
        // context. The search below then runs on this client's own stage again.
        client.Run.Client(name).Game.AsCurrent(() => owner = GameContext.Uid);
        var wanted = UserClothMgr.Instance.GetFrameUrl(id);
        // Any() is needed because All() is true for an empty list; without it a player with no
        // portrait at all would pass.
        if (!client.Driver.Until(() => Frames().Any() && Frames().All(frame => frame.frame!.curUrl == wanted), 2))
            throw new ArgumentException(
                $"it shows {string.Join(", ", Frames().Select(frame => frame.frame!.curUrl).DefaultIfEmpty("no portrait"))}"
            );

        IEnumerable<AvatarFrame> Frames() => Stage.Current.FindComponents<AvatarFrame>().Where(frame => frame.ownerUid == owner);
    }

    /// <summary>
    /// Only the exact word "yes" marks the announcement as seen; every other word takes the
    /// opposite branch.
    /// </summary>
    [Step("dress-announced yes|no", "whether this device has seen the one-time announcement of the skin shop")]
    void Announced(string seen) => SetAnnounced(seen);

    /// <summary>The benchmarks play the login script without the other steps, so they add this one themselves.</summary>
    public static void SetAnnounced(string seen) => GameUtils.SetLocalStorage("IsOpenNewDressWindow", seen == "yes" ? "1" : "");

    [Step("pictures-loaded", "waits until every visible downloaded picture has loaded")]
    void PicturesLoaded(string _)
    {
        var canvas = Stage.Current.FindTag("UICanvas")!;
        if (!client.Driver.Until(() => Missing() == null, 20))
            throw new ArgumentException($"{Missing()!.curUrl} did not come");

        // Gives the first picture that still holds up the wait, or null when none does. Inactive
        // images do not count, so a hidden one cannot block the step.
        AsyncImage? Missing() =>
            canvas
                .GetComponentsInChildren<AsyncImage>()
                .FirstOrDefault(image => image is { Object.Active: true, curUrl: not "", Texture: null });
    }

    [Step("wardrobe", "opens the wardrobe of the table")]
    void Wardrobe(string _) => App.RoleInfoManager.OpenSkinInfo();

    /// <summary>
    /// The server gets an absolute time in milliseconds, reckoned from the client's idea of the
    /// server's time: DAYS of 2 adds 172,800,000.
    /// </summary>
    [Step("days-pass DAYS", "advances the server's clock by DAYS")]
    void DaysPass(string days) =>
        client.Do($$"""server {"lever":"clock","time":{{PlayerInfoMgr.Instance.GetServerTime(true) + long.Parse(days) * 86_400_000}}}""");
}
