namespace Lumora.Client.Framework;

/// <summary>A switch of the settings window: its state is the stored setting of its key.</summary>
public sealed class CToggleSwitch : Component
{
    public Image? img;

    /// <summary>The stored setting.</summary>
    public string type = "";

    /// <summary>Pictures for on and off.</summary>
    public string img1 = "",
        img2 = "";
    public bool isEnable = true;

    /// <summary>Which picture a locked switch shows: 1 for on, 2 for off.</summary>
    public int nums = 2;

    bool selected = true;
    Action? tabCallback;

    [CalledByPatches]
    public bool Selected
    {
        get => selected;
        set
        {
            selected = value;
            ChangeImg();
        }
    }

    /// <summary>Sets what runs after each press, when the setting is stored.</summary>
    public void SetTabCallback(Action callback) => tabCallback = callback;

    public void SetData(string img1, string img2, bool isEnable = true, int nums = 2)
    {
        (this.img1, this.img2, this.isEnable, this.nums) = (img1, img2, isEnable, nums);
        Selected = App.LocalStorage.GetBool(type);
    }

    public void Tap()
    {
        if (!isEnable)
        {
            GameUtils.ToastTips("敬请期待！", 0.5f);
            return;
        }
        Selected = !selected;
        App.LocalStorage.SetBool(type, selected);
        tabCallback?.Invoke();
    }

    public void ChangeImg()
    {
        if (img == null || img1 == "" || img2 == "")
            return;
        img.Sprite = (isEnable ? selected : nums == 1) ? img1 : img2;
    }

    protected override void OnStart()
    {
        if (Object.GetComponent<BaseButton>() is not { } button)
            return;
        button.targetScale = 1;
        button.Toggles = true;
    }
}
