namespace Lumora.TableServer.Web;

/// <summary>Accepts the client's analytics events. Only debug runs keep them, for tests to read.</summary>
sealed class Analytics(GameServer server) : IFeature
{
    public void Register(Paths paths, Routes routes, Hooks hooks) =>
        paths.OnAnybody(
            "statistic/event",
            request =>
            {
                server.TestControls?.RecordEvents(request.Body);
                return Paths.Ok();
            },
            forGuests: true
        );
}
