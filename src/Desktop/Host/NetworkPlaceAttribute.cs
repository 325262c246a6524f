using System.ComponentModel.DataAnnotations;
using System.Net;
using System.Net.Sockets;

namespace Lumora.Desktop.Host;

/// <summary>Marks a setting that is empty or an IPv4 address with the first port of a server.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class NetworkPlaceAttribute : ValidationAttribute
{
    public NetworkPlaceAttribute() => ErrorMessage = "must be an address of this computer with a port, such as 192.168.1.5:9100";

    public override bool IsValid(object? value) =>
        value is string text
        && (
            text.Length == 0
            || IPEndPoint.TryParse(text, out var place)
                && place.AddressFamily == AddressFamily.InterNetwork
                && place.Port is > 0 and <= IPEndPoint.MaxPort - 3
        );
}
