/*
 * Makes each model on its first GetModel call and passes logins and logouts only to models made by
 * then.
 */
namespace Lumora.Client.Framework;

/// <summary>Holds one instance of each UI model and tells them all of login and logout.</summary>
public sealed class UIModelManager : Singleton<UIModelManager>
{
    readonly List<BaseModel> models = [];

    public T GetModel<T>()
        where T : BaseModel, new()
    {
        // The exact type must match, so a request for a base class skips derived models.
        foreach (var model in models)
            if (model is T known && model.GetType() == typeof(T))
                return known;
        var made = new T();
        models.Add(made);
        return made;
    }

    public void UserLogin(params object?[] data)
    {
        FeatureHooks.Current.RaiseUserLoggingIn();
        // Loops over a copy, since a Login that calls GetModel may grow the list; a model added
        // meanwhile misses this login.
        foreach (var model in models.ToArray())
            model.Login(data);
        FeatureHooks.Current.RaiseUserLoggedIn();
    }

    public void UserLogout(params object?[] data)
    {
        foreach (var model in models.ToArray())
            model.Logout(data);
        // Raised last, so its handlers run after the models' own Logout.
        FeatureHooks.Current.RaiseUserLoggedOut();
    }
}
