namespace Lumora.TableServer;

/// <summary>The fault to inject into an HTTP path.</summary>
public enum PathFault
{
    None,

    /// <summary>The request is never answered.</summary>
    Silent,

    /// <summary>Answered with HTTP status 500.</summary>
    Broken,

    /// <summary>Answered with a code, see <see cref="TestControls.Fail"/>.</summary>
    Refused,
}
