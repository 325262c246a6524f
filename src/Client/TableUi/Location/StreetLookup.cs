namespace Lumora.Client.TableUi;

/// <summary>Looks up the street of a position at the map web service. It tries the second key, then the last stored result.</summary>
/// <param name="retryDelay">Seconds until the next key is tried after a transport error.</param>
sealed class StreetLookup(BaseBehaviour owner, float retryDelay)
{
    /// <summary>The map services whose answers a stored result may hold: the one that is asked, and two that older versions asked.</summary>
    const string Asked = "tx",
        FormerMap = "gd",
        FormerServer = "svr";
    const float RefusalDelay = 0.2f;

    /// <summary>
    /// Requests so far. It is never reset: only the owner's first lookup tries both keys, so that a service that is down is not asked twice
    /// for each position.
    /// </summary>
    int cnt;

    /// <param name="source">The map service that has answered.</param>
    /// <param name="reply">Its answer.</param>
    delegate void Found(string source, string reply);

    /// <summary>Hands over the report body of the position, with its address if one was found.</summary>
    public void GetCityFromThird(Point position, Action<JsonObject> done) =>
        GetCity(
            position,
            (source, reply) =>
            {
                if (TableNow.Model?.homeInfo == null)
                    return;
                var body = PositionReporter.Body(position);
                if (source is not (FormerMap or FormerServer) && AddressOf(Json.Parse(reply)) is { } address)
                    body["add"] = address;
                done(body);
            }
        );

    static string? AddressOf(JsonNode? reply)
    {
        if (!AddressMgr.IsSuccess(reply) || reply.Get("result").Object("address_component") is not { } parts)
            return null;
        var withStreet = PlayerInfoMgr.Instance.loginData?.sw?.supNoCheatCardStreet is not (null or 0);
        return parts.Text("city") + parts.Text("district") + (withStreet ? parts.Text("street") : "");
    }

    void GetCity(Point position, Found found)
    {
        var settings = owner.Stage.Single<ClientSettings>();
        string[] keys = [settings.FirstGeocoderKey, settings.SecondGeocoderKey];
        GetCityByQQ(position, found, keys, Stage.Current.Random.Next(keys.Length));
    }

    void GetCityByQQ(Point position, Found found, string[] keys, int index)
    {
        cnt++;
        // Neither the key nor the position goes into the log.
        Log.Debug($"request.url {AddressUrl.Geocoder}");
        var query = FormattableString.Invariant($"?location={position.x},{position.y}&key={Uri.EscapeDataString(keys[index])}");
        PostRequest(AddressUrl.Geocoder + query, found, () => GetCityByQQ(position, found, keys, (index + 1) % keys.Length), keys.Length);
    }

    void PostRequest(string url, Found found, Action retry, int attempts) =>
        WebRequest
            .Get(url)
            .WithTimeOut(AddressMgr.TimeOut)
            .Send()
            .Then(request =>
            {
                if (!owner.IsAlive())
                    return;
                if (request.Fault == WebFault.None && AddressMgr.IsSuccess(Json.Parse(request.Text)))
                {
                    found(Asked, request.Text);
                    GameUtils.WirteGPS(Asked, request.Text);
                }
                else if (cnt < attempts)
                    owner.Delay(request.Fault == WebFault.None ? RefusalDelay : retryDelay, retry);
                else
                    GetCityByGaode(found);
            });

    /// <summary>The last resort: the stored result, while it is valid.</summary>
    static void GetCityByGaode(Found found)
    {
        if (GameUtils.ReadGPS() is { } record)
            found(record.Text("type"), record.Text("res"));
    }
}
