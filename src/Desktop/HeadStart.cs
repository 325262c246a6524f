using System.Runtime.CompilerServices;
using Google.Protobuf;
using Lumora.Client.Framework;
using Lumora.Client.Login;
using Lumora.Client.Net;
using Lumora.TableServer;
using Protocol;

namespace Lumora.Desktop;

/// <summary>
/// Starts the local server and, while the window opens, runs the start-up code once so that it is already JIT-compiled when the game
/// needs it.
/// </summary>
public static class HeadStart
{
    public static async Task<GameServer> Begin(ServerOptions options)
    {
        _ = Task.Run(Warm);
        var server = await Task.Run(() => GameServer.Start(options));
        _ = Task.Run(() => Ask(server.BaseAddress));
        return server;
    }

    static void Warm()
    {
        RuntimeHelpers.RunClassConstructor(typeof(PbMessage).TypeHandle);
        PbMessage.Parser.ParseFrom(new PbMessage { ReqCmd = "warm" }.ToByteArray());
        Json.Parse<BaseHttpResponse<BeanResHttpLogin>>("""{"code":0,"data":{}}""");
        Json.Parse<BaseHttpResponse<BeanResGetServer>>("""{"code":0,"data":{}}""");
    }

    static async Task Ask(Uri server)
    {
        try
        {
            using var client = new HttpClient();
            await client.GetAsync(new Uri(server, "server/share-domain"));
        }
        catch (HttpRequestException) { } // the game itself will tell what is wrong
    }
}
