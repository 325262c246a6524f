namespace Lumora.Client.Login;

/// <summary>The legal texts, and the player's consent to those of the login. Newer ones ask for it again.</summary>
static class LegalTexts
{
    const string DateMark = "更新日期：";

    public static bool IsAgreed
    {
        get => App.LocalStorage.GetBool(LocalStorageKey.GameLegalOn) && App.LocalStorage.GetString(LocalStorageKey.GameLegalDate) == Dates;
        set
        {
            App.LocalStorage.SetBool(LocalStorageKey.GameLegalOn, value);
            if (value)
                App.LocalStorage.SetString(LocalStorageKey.GameLegalDate, Dates);
        }
    }

    /// <summary>The player has agreed to older texts.</summary>
    public static bool HaveChanged => App.LocalStorage.GetBool(LocalStorageKey.GameLegalOn) && !IsAgreed;

    /// <summary>The dates in the heads of the texts that the login asks about.</summary>
    static string Dates =>
        string.Join(
            ' ',
            new[] { GameLegelType.UserLegal, GameLegelType.PrivateLegal }
                .SelectMany(Lines)
                .Where(line => line.StartsWith(DateMark, StringComparison.Ordinal))
                .Select(line => line[DateMark.Length..])
        );

    /// <summary>The lines of a text; none if it is missing.</summary>
    public static string[] Lines(GameLegelType kind)
    {
        var file = FileOf(kind);
        // Stores and platforms without their own text use the common one.
        var text = Resources.Load<string>(file) ?? (file.IndexOf('_') is > 0 and var end ? Resources.Load<string>(file[..end]) : null);
        if (text == null)
            Log.Error($"The legal text {file} is missing.");
        return text?.ReplaceLineEndings("\n").Split('\n') ?? [];
    }

    /// <summary>Lifts the window of a text above the shop or the result that it was opened over.</summary>
    public static void Sort(Component window)
    {
        const int overShop = 9,
            overShopAtResult = 12;
        if (App.WindowManager.IsShow(WindowConst.NewResult))
            window.Sort(true, overShopAtResult, WindowSorting.TopLayer);
        else
            window.Sort(App.WindowManager.IsShow(WindowConst.ShopWindow), overShop);
    }

    static string FileOf(GameLegelType kind)
    {
        var platform = App.DeviceManager.GetRunningPlatform();
        return kind switch
        {
            GameLegelType.PrivateLegal => platform == RunningPlatform.Android ? "File/ystk_" + Android.GetChannel() : "File/ystk",
            GameLegelType.PayLegal => platform == RunningPlatform.Android ? "File/payLegal_android" : "File/payLegal_ios",
            GameLegelType.AgeTips => "File/age_tips",
            _ => platform == RunningPlatform.Android ? "File/yhxy_android" : "File/yhxy",
        };
    }
}
