namespace Lumora.Client.Framework;

/// <summary>The connections to the game server. Clubs share the game's socket.</summary>
public static partial class App
{
    public static SocketManager Socket
    {
        get
        {
            var own = Own<Connections>();
            if (!own.Game.IsAlive())
                own.Game = SocketManager.Create(GameSocketType.Game);
            return own.Game!;
        }
    }

    [CalledByPatches]
    public static SocketManager ClubSocket => Socket;

    public static SocketManager GetSocketByType(GameSocketType type) => Socket;

    /// <summary>Closes the connection and its object; the next use of <see cref="Socket"/> makes a new one.</summary>
    public static void KillSocket()
    {
        var own = Own<Connections>();
        if (!own.Game.IsAlive())
            return;
        own.Game!.Close();
        own.Game.Object.Destroy();
        own.Game = null;
    }

    /// <summary>Closes the connection but keeps its scene object.</summary>
    [CalledByPatches]
    public static void KillSocket(GameSocketType type)
    {
        var own = Own<Connections>();
        if (type != GameSocketType.Game || !own.Game.IsAlive())
            return;
        own.Game!.Close();
        own.Game = null;
    }

    sealed class Connections
    {
        public SocketManager? Game;
    }
}
