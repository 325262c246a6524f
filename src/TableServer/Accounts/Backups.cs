using Lumora.TableServer.Web;

namespace Lumora.TableServer.Accounts;

/// <summary>Renews the database's last good copy soon after the start and then at intervals, for runs that end in a crash.</summary>
sealed class Backups(Database database, ServerLoop loop) : IFeature
{
    const int FirstDelay = 20_000,
        Interval = 120_000;

    public void Register(Paths paths, Routes routes, Hooks hooks) => loop.After(FirstDelay, Save);

    void Save()
    {
        loop.After(Interval, Save);
        loop.Aside(database.SaveBackup);
    }
}
