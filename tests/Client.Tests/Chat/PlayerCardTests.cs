/*
 * Checks the totals of a profile as a plain calculation, and the profile windows against answers
 * that are late, refused, lost or meant for another player. A new table is dealt out to each case
 * as the running client. Many tests skip the network and dispatch the answer themselves, which
 * lets them choose the moment and the order. The portrait tests put their own answers in place of
 * the web and watch the textures and the picture folder.
 */
namespace Lumora.Client.Tests.Chat;

/// <summary>The figures of a profile, and how its window copes with late and refused answers.</summary>
public sealed class PlayerCardTests : IDisposable
{
    readonly Table.ScriptedTable table = new();

    public void Dispose() => table.Dispose();

    /// <summary>
    /// 3 of 8 are 37.5% and 1 of 8 are 12.5%: halves go to the even number, so 38 and 12. No rounds
    /// give 0% instead of a division by zero. At 8 rounds the recent rate repeats the overall one,
    /// though both known records are wins; at 40 it comes from the records, 100% for two wins, or
    /// 暂无 without any.
    /// </summary>
    [Theory]
    [InlineData(8, 3, 2, "38%", "38%")]
    [InlineData(8, 1, 2, "12%", "12%")]
    [InlineData(0, 0, 0, "0%", "0%")]
    [InlineData(40, 10, 2, "25%", "100%")]
    [InlineData(40, 10, 0, "25%", "暂无")]
    public void Totals_sum_up_the_games(int rounds, int wins, int known, string overall, string recent)
    {
        ScoreInfo[] games =
        [
            new()
            {
                category = 2,
                roundCount = rounds,
                winCount = wins,
            },
            new()
            {
                category = 15,
                maxFan = rounds == 0 ? 0 : 16,
                fanId = (int)YakuType.QiXiaoDui,
            },
        ];
        // A round without loss is won in a Sichuan game.
        GoldHistoryRecord[] lately = [new() { GameKind = 2, CostCoin = 1 }, new() { GameKind = 15 }];
        // The rounds come from the first game and the biggest win from the second, so the totals
        // have to look at both. Without a win there is no pattern to name.
        var biggest = rounds == 0 ? "暂无" : $"{ProfileFigures.PatternName(games[1])}\n16倍";
        Assert.Equal(new($"{rounds}", overall, recent, biggest), ProfileFigures.Of(games, lately[..known], ""));
        // The text given as the last argument takes the place of the 16 from the games: its first
        // part is the multiple and its third the name.
        Assert.Equal("清一色\n256倍", ProfileFigures.Of(games, lately, "256,0,清一色").BiggestWin);
    }

    [Fact]
    public void The_window_shows_what_is_known_at_once_and_the_rest_with_the_answers()
    {
        // Holds the answer back, so that the window can be looked at while it still waits. Name
        // and uid come from the login and need no answer.
        table.Game.TestControls.Delay("vmr/score/score-info", 1000);
        var me = PlayerInfoMgr.Instance.loginData.userInfo;
        App.RoleInfoManager.OpenRoleInfo(GameContext.Uid, RoleInfoScene.None);
        Assert.Equal(
            (me.nickname, $"ID:{GameContext.Uid}"),
            (table.Game.Text("NewRoleInfoWindow/nickname"), table.Game.Text("NewRoleInfoWindow/uid"))
        );
        Assert.Null(table.Game.Find("gameFigures"));
        table.Game.Until(() => table.Game.Find("gameFigures") != null, "the figures");
        Assert.Null(table.Game.Find("loadingTip"));

        // The records wait too, and a tab that is pressed meanwhile is the one that shows.
        App.RoleInfoManager.OpenRoleInfo(GameContext.Uid, RoleInfoScene.None);
        var window = App.WindowManager.GetWindow<NewRoleInfoWindow>(WindowConst.RoleInfoWindow)!;
        window.OnTab(1);
        Assert.Null(table.Game.Find("NewRoleInfoWindow/TapGroup"));
        table.Game.Until(() => table.Game.Find("NewRoleInfoWindow/TapGroup") != null, "the records");
        // The answers for the profile page arrive as well; they must not put that page over the
        // tab chosen meanwhile.
        Assert.Empty(window.Object.GetComponentsInChildren<RoleInfoComponent>());
    }

    [Fact]
    public void A_late_answer_about_another_player_is_passed_over()
    {
        App.RoleInfoManager.OpenRoleInfo(GameContext.Uid, RoleInfoScene.None);
        // The foreign answer is dispatched while the own request is still on its way, and the
        // window must wait for the right one.
        App.MessageCenter.Dispatch(HttpMsg.SCOREINFO, """{"code":0,"data":{"userInfo":{"uid":4711}}}""");
        table.Game.Until(() => App.WindowManager.IsShow(WindowConst.RoleInfoWindow), "the window");
        Assert.Equal(GameContext.Uid, PlayerInfoMgr.Instance.ScoreData!.userInfo!.uid);
        table.Advance(1); // the window has loaded: a test that ends meanwhile would hang
    }

    [Fact]
    public void Closing_a_card_opened_from_the_records_returns_to_the_first_player()
    {
        var cards = App.RoleInfoManager;
        (cards.CurScoreUid, cards.CurScene, cards.BackToRoleUid) = (4711, RoleInfoScene.HistoryRecord, GameContext.Uid);
        App.WindowManager.Open(WindowConst.RoleInfoWindow);
        table.Advance(0.5f);
        Assert.Null(table.Game.Find("LeftTabList[1]"));
        App.WindowManager.Close(WindowConst.RoleInfoWindow);
        // Both cards use the same window, so that it shows is not enough: the manager must also
        // have gone back to the own uid.
        table.Game.Until(() => cards.IsMyRoleInfo() && App.WindowManager.IsShow(WindowConst.RoleInfoWindow), "the own card");
    }

    [Fact]
    public void The_older_card_shows_its_own_player_and_closes_when_the_request_fails()
    {
        var card = App.WindowManager.Open<RoleInfoWindow>(WindowConst.OlderRoleInfoWindow, 4711, 1)!;
        Assert.False(card.ResetBtn.ActiveSelf);
        // The answer about 4712 comes first and must leave no trace. The entries are alike, so 8
        // rounds and 38%, from 37.5, are the figures of a single game and not a sum.
        foreach (var (uid, name) in (List<(int, string)>)[(4712, "别人"), (4711, "阿梅")])
        {
            var entries = GameFiguresCard
                .GamesOf(new(), uid, 1)
                .Select(game => $$"""{"uid":{{uid}},"deskType":1,"category":{{game}},"roundCount":8,"winCount":3,"maxFan":65536}""");
            // The spaces between the last braces are needed: with two dollar signs, two closing
            // braces in a row would count as the end of an inserted value.
            App.MessageCenter.Dispatch(
                HttpMsg.SCOREINFO,
                $$"""{"data":{"userInfo":{"uid":{{uid}},"nickname":"{{name}}"},"scoreInfo":[{{string.Join(',', entries)}}] } }"""
            );
        }
        var figures = card.gameFigures;
        Assert.Equal(
            ("阿梅", "ID:4711", "8", "38%", "65536倍"),
            (card.nickname.Value, card.uid.Value, figures.Txt0.Value, figures.Txt1.Value, figures.Txt2.Value)
        );

        // Opened again, the card waits for a new answer. The error names the failed command, by
        // which the card knows that it is meant.
        App.WindowManager.CloseAtOnce(WindowConst.OlderRoleInfoWindow);
        App.WindowManager.Open(WindowConst.OlderRoleInfoWindow, 4711, 1);
        App.MessageCenter.Dispatch(HttpMsg.HttpError, HttpMsg.SCOREINFO);
        Assert.False(App.WindowManager.IsShow(WindowConst.OlderRoleInfoWindow));
    }

    [Fact]
    public void A_refused_gender_is_put_back()
    {
        var user = PlayerInfoMgr.Instance.loginData.userInfo;
        user.gender = 2;
        // Any code but 0 is a refusal, so the 1 that was sent must not stay.
        new GenderChange(() => { }).Send(1);
        App.MessageCenter.Dispatch(HttpMsg.WXSETUSERINFO, """{"code":7}""");
        Assert.Equal(2, user.gender);
    }

    [Fact]
    public void The_name_that_was_sent_is_kept_whatever_is_typed_meanwhile()
    {
        var window = App.WindowManager.Open<ResetNickNameWindow>(WindowConst.ResetNickNameWindow, 1)!;
        table.Advance(0.5f);
        // He types at once, without a click into the only field.
        table.Game.Input.Type("新名字");
        table.Advance(0.1f);
        table.Game.Find("CommitBtn")!.GetComponent<Button>()!.OnClick.Invoke();
        // Changes the field between sending and success. The success message carries no name, so
        // the one that was sent has to be remembered until then.
        window.NickName.Value = "别的";
        App.MessageCenter.Dispatch(SocketMsg.SET_NICKNAME_SUCCESS);
        Assert.Equal("新名字", PlayerInfoMgr.Instance.loginData.userInfo.nickname);
    }

    [Fact]
    public void A_picked_picture_is_previewed_and_outlasts_one_that_does_not_load()
    {
        var folder = Directory.CreateDirectory(AsyncImageManager.Instance.path).FullName;
        using (var picture = new SkiaSharp.SKBitmap(8, 8))
            File.WriteAllBytes(folder + "picked.png", picture.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100).ToArray());
        var window = App.WindowManager.Open<SelectAvatarWindow>(WindowConst.SelectAvatarWindow, 1)!;
        window.ChangeAvatar(folder + "picked.png");
        table.Game.Until(() => window.Avatar.Texture != null, "the preview");
        var preview = window.Avatar.Texture;
        // Loading this file fails. The half second gives the failure time to arrive, and the very
        // same texture must still be there.
        window.ChangeAvatar(folder + "missing.png");
        table.Game.Advance(0.5f);
        Assert.Same(preview, window.Avatar.Texture);
    }

    [Fact]
    public void Ever_new_portraits_do_not_fill_the_memory()
    {
        // Each picture has 2048 × 2048, about 4.2 million pixels, so ten make about 42 million. In
        // gray they stay cheap to make.
        using var bitmap = new SkiaSharp.SKBitmap(2048, 2048, SkiaSharp.SKColorType.Gray8, SkiaSharp.SKAlphaType.Opaque);
        var file = bitmap.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100).ToArray();
        table.Game.Stage.Single<Web>().Answer = request => request.Url.Contains("large") ? WebAnswer.Of(file) : null;
        var portrait = App.WindowManager.Open<SelectAvatarWindow>(WindowConst.SelectAvatarWindow, 1)!.Avatar;
        // The set keeps all ten textures reachable, so the garbage collector can't lower the sum.
        // The manager itself has to drop the pixels of older ones to stay within its limit.
        var seen = new HashSet<Texture>();
        for (var i = 0; i < 10; i++)
        {
            var isThere = false;
            portrait.SetAsyncUrl($"http://192.0.2.1/large-{i}.png", () => isThere = true);
            table.Game.Until(() => isThere, "the portrait");
            seen.Add(portrait.Texture!);
        }
        Assert.Equal(10, seen.Count);
        Assert.InRange(seen.Sum(picture => picture.DecodedPixels), 0, AsyncImageManager.MostPixels);
    }

    [Fact]
    public void Portraits_from_somebody_elses_server_take_no_place_on_the_disk()
    {
        using var picture = new SkiaSharp.SKBitmap(8, 8);
        var file = picture.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100).ToArray();
        table.Game.Stage.Single<Web>().Answer = request => request.Url.Contains("portrait") ? WebAnswer.Of(file) : null;
        var portrait = App.WindowManager.Open<SelectAvatarWindow>(WindowConst.SelectAvatarWindow, 1)!.Avatar;
        var folder = new DirectoryInfo(AsyncImageManager.Instance.path);
        var before = folder.GetFiles().Length;
        // The remote picture comes first, so its file would have the time of the second load to
        // appear. The addresses differ, so the second is not answered by the first one's texture.
        foreach (var isRemote in (bool[])[true, false])
        {
            table.Game.Stage.Single<ClientSettings>().IsRemote = isRemote;
            var isThere = false;
            portrait.SetAsyncUrl($"http://192.0.2.1/portrait-{isRemote}.png", () => isThere = true);
            table.Game.Until(() => isThere, "the portrait");
        }
        // The portrait shows before its file is written, hence the wait. Exactly one new file
        // means that the remote picture was not stored.
        table.Game.Until(() => folder.GetFiles().Length > before, "the file");
        Assert.Equal(before + 1, folder.GetFiles().Length);
    }
}
