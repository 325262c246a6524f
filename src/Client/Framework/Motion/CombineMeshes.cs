using Lumora.Engine.World;

namespace Lumora.Client.Framework;

/// <summary>While <see cref="m_Combine"/> is set, hides the models below its object and draws them as one child object.</summary>
public sealed class CombineMeshes : Component
{
    public bool m_Combine;

    List<WorldModel> sources = [];
    SceneObject? combineGO;

    protected override void OnStart() => sources = Object.GetComponentsInChildren<WorldModel>();

    protected override void OnFrame()
    {
        if (m_Combine && combineGO == null)
        {
            combineGO = new SceneObject("Combined", Transform);
            combineGO.AddComponent<CombinedModel>().Parts.AddRange(sources);
        }
        foreach (var source in sources)
            if (source.IsAlive())
                source.Object.SetActive(!m_Combine);
        combineGO?.SetActive(m_Combine);
    }
}
