namespace Lumora.Client.Table;

/// <summary>
/// Base of the rule components: the part of the table logic, view, overlay or results that differs between rule families. Each owner
/// has at most one, on a child object, and swaps it on <see cref="ComptMsg.LOAD_COMPT"/>.
/// </summary>
public abstract class BaseCompt : BaseBehaviour
{
    /// <summary>The play area it serves; 0 matches none.</summary>
    public PlayType playType;

    public virtual void Init(object?[] datas) { }

    public virtual void Clear() { }

    public bool IsAvailableForGame() => playType == GameUtils.GetPlayType(PlayerInfoMgr.Instance.GetGameType());

    /// <summary>Creates and initialises a component, then attaches it to its owner.</summary>
    public static T CreateCompt<T>(SceneObject targetObj, params object?[] datas)
        where T : BaseCompt, new()
    {
        var home = new SceneObject(typeof(T).Name);
        var made = home.AddComponent<T>();
        made.Init(datas);
        home.Transform.SetParent(targetObj.Transform);
        return made;
    }

    /// <summary>Destroys it at once, so that its listeners are gone before its successor adds any.</summary>
    public static void DestroyCompt(BaseCompt compt)
    {
        compt.Transform.SetParent(null);
        compt.Object.DestroyNow();
    }
}
