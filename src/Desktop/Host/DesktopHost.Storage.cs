using System.Globalization;
using Lumora.Client.Net;
using Lumora.Client.Platform;
using Lumora.Engine;
using Lumora.TableServer;

namespace Lumora.Desktop.Host;

/// <summary>Tells the player about damaged files and a full disk.</summary>
public sealed partial class DesktopHost
{
    GameServer? watched;

    /// <summary>Names the player to the local server, and reports problems with its data.</summary>
    public void Watch(GameServer server)
    {
        var code = SecretOf(OwnIdentity);
        // An account must not move to a code that the next start would not find.
        if (stage.Single<ProtectedStore>().IsStored(OwnIdentity))
        {
            server.SetOwner(code, SecretOf(Identity));
            homeIdentity = OwnIdentity;
        }
        watched = server;
        server.StorageFailed += TellStorageFault;
    }

    /// <summary>Tells what became of damaged data when the server started.</summary>
    public void TellRecovery(GameServer server)
    {
        if (server.Recovery is { BackupTime: { } time })
            Notify(
                "存档已恢复",
                $"存档文件损坏，已恢复到 {time.ToString("M月d日 HH:mm", CultureInfo.InvariantCulture)} 的备份，此后的变动未能找回。损坏的文件已保留"
            );
        else if (server.Recovery is not null)
            Notify("存档已损坏", "没有可用的备份，已为您新建存档。损坏的文件已保留在存档目录中");
    }

    void TellStorageFault() => stage.Post(() => Toast(RefusalTexts.CannotSave));

    /// <summary>The server outlives this host, and would keep it and its whole stage in memory.</summary>
    public void Dispose() => watched?.StorageFailed -= TellStorageFault;

    void ReportIdentity()
    {
        var damage = stage.Single<ProtectedStore>().Damage;
        if (damage == StoreDamage.Restored)
            Notify("登录信息已恢复", "登录信息文件损坏，已从备份恢复，您的账号不受影响");
        else if (damage == StoreDamage.Lost)
            Notify("登录信息已损坏", "没有可用的备份，再次登录将创建新账号。原账号的数据和损坏的文件都已保留");
    }

    void Notify(string title, string detail) => answers.Enqueue(() => HostQuestion.Tell(title, detail));
}
