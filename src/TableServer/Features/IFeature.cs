using Lumora.TableServer.Web;

namespace Lumora.TableServer;

/// <summary>
/// A server feature. Every class that implements this is found and created at start-up, so a new feature is one new file.
/// Its constructor takes what it needs by type (see <see cref="Services"/>): stores, helpers and other features.
/// Features register in no promised order, and all their handlers run on the server's loop.
/// </summary>
interface IFeature
{
    /// <param name="paths">Takes the feature's HTTP handlers.</param>
    /// <param name="routes">Takes its socket handlers.</param>
    /// <param name="hooks">Takes its handlers for logins, round ends and the like.</param>
    void Register(Paths paths, Routes routes, Hooks hooks);
}
