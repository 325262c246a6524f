namespace Lumora.TableServer.Accounts;

/// <summary>Passes accounts on from the identity that older versions sent to every server, see <see cref="PlayerIdentity"/>.</summary>
sealed class IdentityRenewal(AccountStore accounts, GameServer server, ServerLoop loop)
{
    /// <summary>The hash of each known identity by the code that its player would send here now.</summary>
    readonly Dictionary<string, string> hashes = [];
    long newest = -1;

    /// <summary>Call it when friends have got an address, since their codes depend on it. Later only new accounts are read.</summary>
    public void Prepare() =>
        loop.Post(() =>
        {
            newest = -1;
            LearnNewAccounts();
        });

    /// <summary>Names the player who runs this server. Others may know his older code, so his account moves at once.</summary>
    public void SetOwner(string code, string older) =>
        loop.Post(() =>
        {
            LearnNewAccounts();
            hashes[code] = PlayerIdentity.Hash(PlayerIdentity.Channel + older);
            accounts.InTransaction(() => Renew(code));
        });

    /// <summary>Finds the account of a code that is new here, if an older identity of the same player has one.</summary>
    /// <param name="code">Others may follow it that tell what he sent here before, see <see cref="PlayerIdentity.CodesFor"/>.</param>
    public void Renew(string code)
    {
        var codes = PlayerIdentity.Split(code);
        var identity = PlayerIdentity.Channel + codes[0];
        if (accounts.OwnerOf(identity) != 0)
            return;
        LearnNewAccounts();
        foreach (var known in codes)
            if (hashes.TryGetValue(known, out var older))
            {
                accounts.ReplaceIdentity(older, identity);
                return;
            }
    }

    void LearnNewAccounts()
    {
        var names = server.OpenAddresses.Append(server.BaseAddress).Select(address => address.Authority).ToList();
        if (server.GameId is { } id)
            names.Add(id);
        foreach (var (uid, hash) in accounts.IdentitiesAfter(newest))
        {
            foreach (var name in names)
                hashes.TryAdd(PlayerIdentity.CodeFromHash(name, hash), hash);
            newest = uid;
        }
    }
}
