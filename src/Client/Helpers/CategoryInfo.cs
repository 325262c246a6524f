/*
 * Holds a category and a sub type in which 0 means missing, and fills the gap on each read, so the
 * raw fields stay as they were given.
 */
namespace Lumora.Client.Helpers;

/// <summary>A game type and its sub type; a missing one is derived from the other.</summary>
public sealed class CategoryInfo
{
    public int categoryData,
        subTypeData;

    public CategoryInfo() { }

    public CategoryInfo(int category, int subType) => (categoryData, subTypeData) = (category, subType);

    public CategoryInfo(BeanHomeDetail detail)
        : this(detail.category, detail.subType) { }

    public CategoryInfo(BeanHomeInfo info)
        : this(info.category, info.subType) { }

    public static CategoryInfo CreateWithSubType(int subType) => new(0, subType);

    [CalledByPatches]
    public static CategoryInfo CreateWithCategory(int category) => new(category, 0);

    public int category =>
        categoryData != 0 ? categoryData
        : subTypeData != 0 ? GameUtils.ConvertGameType(subTypeData)
        : 0;
    /// <summary>
    /// The category's number stands in unconverted: CreateWithCategory(3) gives sub type 3, whereas
    /// category passes a lone sub type through ConvertGameType.
    /// </summary>
    public int subType => subTypeData != 0 ? subTypeData : categoryData;
}
