namespace Lumora.Client.Framework;

/// <summary>Makes a double click send one request: presses that follow an accepted one too soon are refused.</summary>
public sealed class PressGuard
{
    const float Pause = 1.5f;

    double accepted = -Pause;

    public bool Accept()
    {
        var now = Stage.Current.Clock.Time;
        if (now - accepted < Pause)
            return false;
        accepted = now;
        return true;
    }
}
