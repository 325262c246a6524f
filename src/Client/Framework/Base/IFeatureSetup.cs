namespace Lumora.Client.Framework;

/// <summary>
/// Connects a feature to the framework. Put a class that implements this in the feature's folder: it is found by reflection,
/// and there is no list to add it to.
/// </summary>
public interface IFeatureSetup
{
    /// <summary>Called once per game. Only subscribe here; reach for managers inside the handlers.</summary>
    void Register(FeatureHooks hooks);
}
