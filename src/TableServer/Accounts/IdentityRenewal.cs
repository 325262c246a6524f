namespace Lumora.TableServer.Accounts;

/// <summary>Passes accounts on from the identity that older versions sent to every server, see <see cref="PlayerIdentity"/>.</summary>
sealed class IdentityRenewal(AccountStore accounts, GameServer server, ServerLoop loop)
{
    (string Code, string Older) owner;

    /// <summary>Names the player who runs this server. Others may know his older code, so his account moves at once.</summary>
    public void SetOwner(string code, string older) =>
        loop.Post(() =>
        {
            owner = (code, older);
            accounts.InTransaction(() => Renew(code));
        });

    /// <summary>Finds the account of a code that is new here, if an older identity of the same player has one.</summary>
    public void Renew(string code)
    {
        var identity = PlayerIdentity.Channel + code;
        if (accounts.OwnerOf(identity) != 0)
            return;
        var address = server.BaseAddress.Authority;
        var ownersHash = code == owner.Code ? PlayerIdentity.Hash(PlayerIdentity.Channel + owner.Older) : null;
        accounts.ReplaceIdentity(
            hash => ownersHash is null ? PlayerIdentity.CodeFromHash(address, hash) == code : hash == ownersHash,
            identity
        );
    }
}
