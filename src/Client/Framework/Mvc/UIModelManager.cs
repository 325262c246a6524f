namespace Lumora.Client.Framework;

/// <summary>The interface's models that exist once a login, one of each class.</summary>
public sealed class UIModelManager : Singleton<UIModelManager>
{
    readonly List<BaseModel> models = [];

    public T GetModel<T>()
        where T : BaseModel, new()
    {
        foreach (var model in models)
            if (model is T known && model.GetType() == typeof(T))
                return known;
        var made = new T();
        models.Add(made);
        return made;
    }

    public void UserLogin(params object?[] data)
    {
        GetModel<ItemModel>();
        GetModel<NobleModel>();
        foreach (var model in models.ToArray())
            model.Login(data);
        BlessMgr.Instance.Init();
    }

    public void UserLogout(params object?[] data)
    {
        foreach (var model in models.ToArray())
            model.Logout(data);
        BlessMgr.Instance.Clear();
    }
}
