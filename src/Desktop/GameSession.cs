using Lumora.Client;
using Lumora.Client.Framework;
using Lumora.Client.Login;
using Lumora.Desktop.Host;
using Lumora.Desktop.Machine;
using Lumora.Engine;
using Lumora.TableServer;

namespace Lumora.Desktop;

/// <summary>
/// Plays the game in its window: on the player's own server, as a guest on that of a friend, and at home again. Each of these stays gets
/// a stage and a host of its own.
/// </summary>
sealed class GameSession(Options options, SettingsFile settings, GameWindow window, FileLog log, Task<GameServer>? starting)
{
    volatile DesktopSystem? system;
    volatile bool isEnding;

    /// <summary>Ends the game as closing its window does. Callable from any thread.</summary>
    public void Quit()
    {
        isEnding = true;
        system?.Quit();
    }

    /// <returns>The program's exit code.</returns>
    public int Play()
    {
        Move? move = null;
        do
        {
            var machine = new DesktopMachine(options.Profile, log);
            using var stage = new Stage(machine);
            system = machine.System;
            settings.Apply(stage);
            GlobalConst.IsDebug = options.Debug;
            if (options.Debug)
                Templates.Watch();
            GameServer? own;
            try
            {
                own = starting?.GetAwaiter().GetResult();
            }
            catch (IOException e)
            {
                log.Write(LogLevel.Error, e.Message);
                FailureNotice.Tell(window, stage, e);
                return 1;
            }
            move = Play(stage, machine, own, move);
        } while (move != null && !isEnding);
        return 0;
    }

    /// <param name="arrival">What has led here from another server; null when the program starts.</param>
    /// <returns>Where the game goes on; null when the player ends it.</returns>
    Move? Play(Stage stage, DesktopMachine machine, GameServer? own, Move? arrival)
    {
        var visit = arrival?.Visit;
        using var host = new DesktopHost(options.Debug, settings.Host) { Microphone = new Microphone() };
        host.OwnServer = own;
        if (own != null && visit == null)
        {
            stage.Single<Web>().Server = new ServerInBox(own);
            host.Cashier = new(own.BaseAddress, own.PaymentToken);
            host.Watch(own);
        }
        Visits.Current.IsOwn = host.IsOwn;
        Visits.Current.FindRoom = host.FindRoom;
        if (arrival == null)
            BeginProgram(host, own);
        var server = visit?.Server ?? options.Server ?? own?.BaseAddress ?? settings.Server;
        machine.System.IsServerHere = visit == null && own != null || server?.IsLoopback == true;
        GameStart.Begin(server?.ToString() ?? "", isRemote: own == null || visit != null, arrival);
        if (!isEnding)
            window.Run(stage, new ExitQuestion(machine.Input, own, isGuest: visit != null).MayClose);
        var next = Visits.Current.Next;
        if (next == null || isEnding)
            GameWindow.Leave(stage);
        else
            window.KeepPicture(stage);
        return next;
    }

    void BeginProgram(DesktopHost host, GameServer? own)
    {
        if (options.Link != null)
            host.OpenLink(options.Link);
        if (own == null)
            return;
        host.TellRecovery(own);
        HeadStart.WarmAfterFirstPicture(window);
    }
}
