namespace Lumora.Client.Helpers;

/// <summary>Copies the look of one scene object to another.</summary>
public static partial class GameUtils
{
    /// <summary>
    /// Makes the source look like the target, a template: it takes the target's sprite and, child by child of the same name, sprites and
    /// positions.
    /// </summary>
    public static void CopyProperty(Transform? sourceTransform, Transform? targetTransform, bool changePos)
    {
        if (sourceTransform == null || targetTransform == null)
            return;
        CopyLook(sourceTransform, targetTransform, changePos);
        foreach (var below in Descendants(sourceTransform).ToArray())
            CopyProperty(below, targetTransform.Find(below.Object.Name), true);
    }

    static void CopyLook(Transform to, Transform from, bool place)
    {
        if (to.Object.GetComponent<Image>() is { } image && from.Object.GetComponent<Image>() is { } model)
            (image.Sprite, image.Texture) = (model.Sprite, model.Texture);
        if (!place)
            return;
        to.LocalPosition = from.LocalPosition;
        to.LocalRotation = from.LocalRotation;
        to.LocalScale = from.LocalScale;
        to.SiblingIndex = from.SiblingIndex;
    }

    static IEnumerable<Transform> Descendants(Transform of)
    {
        for (var i = 0; i < of.ChildCount; i++)
        {
            yield return of.Child(i);
            foreach (var below in Descendants(of.Child(i)))
                yield return below;
        }
    }
}
