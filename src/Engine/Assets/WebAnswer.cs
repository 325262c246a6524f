/*
 * Carries the outcome of a request, be it from the network, a stub or an in-process server, to
 * WebRequest.End, which copies it into the request.
 */
using System.Net;
using System.Text;

namespace Lumora.Engine;

/// <summary>An HTTP response. Tests create their own: <c>new WebAnswer(200, bytes)</c>, or <see cref="Offline"/>.</summary>
public sealed record WebAnswer(
    int Status,
    byte[] Data,
    WebFault Fault = WebFault.None,
    string Error = "",
    Dictionary<string, string>? Headers = null
)
{
    /// <summary>
    /// Status is 0 even when the time runs out or the abort comes after the server's headers.
    /// </summary>
    public static readonly WebAnswer Offline = new(0, [], WebFault.Network, "no network"),
        Late = new(0, [], WebFault.TimedOut, "no answer in time"),
        Aborted = new(0, [], WebFault.Aborted, "aborted");

    public static WebAnswer Of(string text, int status = 200) => Of(Encoding.UTF8.GetBytes(text), status);

    /// <summary>
    /// Redirects are faults too, as the client follows none. The body is kept: 404 gives its data
    /// with the error "HTTP 404 NotFound".
    /// </summary>
    public static WebAnswer Of(byte[] data, int status = 200) =>
        status is >= 300 ? new(status, data, WebFault.Http, $"HTTP {status} {(HttpStatusCode)status}") : new(status, data);
}
