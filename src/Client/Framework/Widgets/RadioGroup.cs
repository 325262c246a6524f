namespace Lumora.Client.Framework;

/// <summary>Radio buttons of which one at most is on.</summary>
public sealed class RadioGroup : Component
{
    readonly List<Radio> radios = [];
    readonly List<Action> changeFuncs = [];
    int selectIndex;
    bool isEnable = true;

    public void AddRadio(Radio radio) => radios.Add(radio);

    public void AddChangeFunc(Action callback) => changeFuncs.Add(callback);

    public int GetSelectIndex() => selectIndex;

    public Radio? GetSelectRadio() => selectIndex >= 0 && selectIndex < radios.Count ? radios[selectIndex] : null;

    /// <summary>Deselects all other radios; the given one has already selected itself.</summary>
    public void Select(Radio radio)
    {
        for (var i = 0; i < radios.Count; i++)
            if (radios[i] == radio)
                selectIndex = i;
            else
                radios[i].State = false;
        CallChangeFuncs();
    }

    /// <summary>An index outside the list leaves none on.</summary>
    public void SelectAtIndex(int index)
    {
        selectIndex = index;
        for (var i = 0; i < radios.Count; i++)
            radios[i].State = i == index;
        CallChangeFuncs();
    }

    public void CallChangeFuncs()
    {
        // By index, since a callback may add another.
        for (var i = 0; i < changeFuncs.Count; i++)
            changeFuncs[i]();
    }

    public void SetIsEnable(bool value)
    {
        if (isEnable == value)
            return;
        isEnable = value;
        foreach (var radio in radios)
            radio.SetIsEnable(value);
    }
}
