/*
 * Joins each service path to one base address, which is looked up again on every read.
 */
namespace Lumora.Client.Lobby;

/// <summary>The addresses of the map web service.</summary>
public static class AddressUrl
{
    public static string GetList => Service + "/ws/district/v1/list";
    public static string GetSubArea => Service + "/ws/district/v1/getchildren";
    public static string GetSuggest => Service + "/ws/place/v1/suggestion";
    public static string Geocoder => Service + "/ws/geocoder/v1/";

    /// <summary>
    /// A null or empty setting falls back to httpSvr; trailing slashes go because the paths begin
    /// with one.
    /// </summary>
    static string Service =>
        (Stage.Current.Single<ClientSettings>().MapAddress is { Length: > 0 } address ? address : App.GlobalData.httpSvr).TrimEnd('/');
}
