namespace Lumora.Client.Table;

/// <summary>The table controller's rule component.</summary>
public abstract class BaseGameControllerCompt : BaseControllerCompt
{
    /// <summary>Restores this play area's own state after a rebuild.</summary>
    public virtual void OnHomeReload(object? obj) { }

    /// <summary>False forbids the local player this discard.</summary>
    public virtual bool CheckCanPutDownCard(Bean_Card_HandCardInfo cardInfo) => true;

    /// <summary>Writes the running round's payments into the score flow.</summary>
    public virtual void EncodeLS(IReadOnlyList<Bean_Desk_JournalAccountInfo>? data) { }

    /// <summary>Writes a finished round into the score flow.</summary>
    public virtual void GetLiushuiDuiju(Push_Desk_RoundEndInfo? roundEndInfo) { }

    /// <summary>Not for invitations: <see cref="GameUtils.share"/> writes their text.</summary>
    [CalledByPatches]
    public string GetShareStr() => "暂未配置分享文字";
}
