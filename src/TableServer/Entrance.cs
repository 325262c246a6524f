namespace Lumora.TableServer;

/// <summary>The ports by which somebody reaches the server. They decide what he may ask.</summary>
public enum Entrance
{
    /// <summary>Only programs on this computer reach these, so it is the owner.</summary>
    Private,

    /// <summary>A server for everybody: it offers all that its owner has.</summary>
    Public,

    /// <summary>
    /// Opened for friends who play in the owner's friend rooms. They get what was registered for guests, and nothing else: anybody in the
    /// network may come in here.
    /// </summary>
    Guests,
}
