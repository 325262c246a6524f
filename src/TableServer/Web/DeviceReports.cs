namespace Lumora.TableServer.Web;

/// <summary>Accepts a phone's advertising id and push token. This server neither advertises nor pushes, so it keeps neither.</summary>
sealed class DeviceReports : IFeature
{
    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("api/ann-in", _ => Paths.Ok());
        paths.On("api/push-info", _ => Paths.Ok());
    }
}
