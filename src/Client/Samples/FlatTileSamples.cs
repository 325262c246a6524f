/*
 * Lays a row of fourteen open tiles on a cloth, with one group of melds for each of the four seats
 * around it. All places the groups through the generic Melds, which pairs a seat's view type with
 * its template and position, and Meld turns plain tile numbers into the data those views take.
 */
namespace Lumora.Client.Samples;

/// <summary>Open tiles and melds as pictures, for every seat.</summary>
static class FlatTileSamples
{
    [WindowSample("FlatTiles")]
    static void All()
    {
        var ground = SampleCanvas.Ground;
        var cloth = new SceneObject("Cloth", ground).AddComponent<Image>();
        cloth.Sprite = "scene/cloth";
        App.DisplayUtils.SetRectSize(cloth.Object, 1760, 990);
        Melds<FrontFuuroView>(ground, "parts/meld", 280, -170);
        Melds<TopFuuroView>(ground, "parts/meld-top", -180, 220);
        Melds<LeftFuuroView>(ground, "parts/meld-left", -520, -150);
        Melds<RightFuuroView>(ground, "parts/meld-right", 470, 220);
        for (var place = 0; place < 14; place++)
        {
            var card = Templates.Instantiate<FrontOpenCard>("parts/open-card-front", ground);
            // The row is centred: place 0 lies at -377 and place 13 at -377 + 58 * 13 = 377.
            card.Transform.LocalPosition = new(-377 + 58 * place, 0, 0);
            card.SetHu(place == 13);
            card.SetHuNum(place == 13 ? 2 : 0);
            card.SetGhostFlag(place == 0, true);
            // Numbers run from 1 to 9 and start again, so places 9 to 13 show 1 to 5.
            card.SetCardInfo(new() { Cid = place % 9 + 1 }, false, place);
        }
    }

    static void Melds<T>(Transform ground, string template, float x, float y)
        where T : BaseFuuroView, new()
    {
        var area = new SceneObject(typeof(T).Name, ground).AddComponent<T>();
        area.Transform.LocalPosition = new(x, y, 0);
        // The area is created in code and has no template yet, so this precedes the first
        // NewFuuro.
        area.fuuroPrefab = Templates.Get(template);
        area.NewFuuro(Meld(FuuroType.Chii, 3, 5, 4), false);
        area.NewFuuro(Meld(FuuroType.Pong, 17), false);
        area.NewFuuro(Meld(FuuroType.AnKong, 35), false);
        area.NewFuuro(Meld(FuuroType.Pong, 22), false);
        area.NewFuuro(Meld(FuuroType.KaKong, 17), false);
        // Comes after the melds and names tile 22, which just one of the five melds holds.
        area.SetSelectCardMask(new() { Cid = 22 });
    }

    /// <summary>
    /// The list holds as many tiles as are passed: three for the run, a single one for the other
    /// melds.
    /// </summary>
    static Bean_Card_FuuroCardInfo Meld(FuuroType type, params int[] kinds) =>
        new() { Type = (int)type, CardList = { kinds.Select(cid => new Bean_Card_HandCardInfo { Cid = cid }) } };
}
