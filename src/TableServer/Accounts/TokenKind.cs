namespace Lumora.TableServer.Accounts;

/// <summary>What a token is for; a token of one kind is never accepted as another.</summary>
public enum TokenKind
{
    Web,
    Socket,
    Game,
    Refresh,
    File,
}
