namespace Lumora.Client.Table;

/// <summary>
/// The part of an owner (table logic, table view, overlay, results) that differs between the families of rules. Each owner carries
/// one at most, on an object below its own, and changes it when <see cref="ComptMsg.LOAD_COMPT"/> says that the family has changed.
/// </summary>
public abstract class BaseCompt : BaseBehaviour
{
    /// <summary>The family it serves; none fits 0.</summary>
    public PlayType playType;

    public virtual void Init(object?[] datas) { }

    public virtual void Clear() { }

    public bool IsAvailableForGame() => playType == GameUtils.GetPlayType(PlayerInfoMgr.Instance.GetGameType());

    /// <summary>It is initialised before it hangs below its owner.</summary>
    public static T CreateCompt<T>(SceneObject targetObj, params object?[] datas)
        where T : BaseCompt, new()
    {
        var home = new SceneObject(typeof(T).Name);
        var made = home.AddComponent<T>();
        made.Init(datas);
        home.Transform.SetParent(targetObj.Transform);
        return made;
    }

    /// <summary>At once: its listeners are gone before the next one adds its own.</summary>
    public static void DestroyCompt(BaseCompt compt)
    {
        compt.Transform.SetParent(null);
        compt.Object.DestroyNow();
    }
}

public static class ComptMsg
{
    public const string LOAD_COMPT = "load_compt";
}

/// <summary>One that belongs to a controller, and listens.</summary>
public abstract class BaseControllerCompt : BaseCompt
{
    public virtual void AddListener() { }

    public virtual void RemoveListener() { }

    protected override void OnDestroy()
    {
        RemoveListener();
        base.OnDestroy();
    }
}

/// <summary>The rules of a family as the table's logic needs them.</summary>
public abstract class BaseGameControllerCompt : BaseControllerCompt
{
    /// <summary>The table has been built anew: brings back what only this family shows.</summary>
    public virtual void OnHomeReload(object? obj) { }

    /// <summary>False forbids the local player this discard.</summary>
    public virtual bool CheckCanPutDownCard(Bean_Card_HandCardInfo cardInfo) => true;

    /// <summary>Writes the running round's payments into the score flow.</summary>
    public virtual void EncodeLS(IReadOnlyList<Bean_Desk_JournalAccountInfo>? data) { }

    /// <summary>Writes a finished round into the score flow.</summary>
    public virtual void GetLiushuiDuiju(Push_Desk_RoundEndInfo? roundEndInfo) { }

    public const string NoShareText = "暂未配置分享文字";

    public string GetShareStr() => NoShareText;
}
