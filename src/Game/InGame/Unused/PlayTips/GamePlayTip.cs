/*
 * Reads the tip tables of both worlds once, when the object is built, into one dictionary under
 * keys made of world and stage. Find hands out the stored row itself, so InGamePlayTipManager
 * clones it before it uses up the events. A stage without a row gives null.
 */
namespace Zemvora2;

/// <summary>The play tips of both worlds, as they ship with the program.</summary>
public sealed class GamePlayTip
{
    /// <summary>E_S_ shows a bubble, E_H_ hides it.</summary>
    public enum ETipEvent
    {
        /// <summary>
        /// The numbers are data: the JSON lists events by them, and InGamePlayTip puts them into
        /// its text keys, so a new member must not shift the others.
        /// </summary>
        E_S_GAME_START = 1,
        E_H_INTERACTION,
        E_S_CREATE_BLOCK,
        E_S_CREATE_BLOCK_SLIDING,
        E_S_ACTIVATE_BLOCK,
        E_H_EXPLODE_BLOCK,
        E_S_CHARGED_POWER,
        E_S_NOTICE_AT_ACTIVATE_POWER,
        E_H_USE_POWER,
        E_S_NOTICE_AFTER_BOSS_MOVE,
        E_H_CHARACTER_ATTACK,
        E_H_HIT_BY_SPRING,
        E_S_NOTICE_CHARACTER_WALK_END,
        E_H_CHARACTER_AT_GOAL,
        E_S_GAME_START_FIX_POS,
        E_S_NOTICE_AFTER_GAME_START,
        E_S_NOTICE_AFTER_SCROLL,
    }

    readonly Dictionary<string, GamePlayTipData> _gameTipData = [];

    public static GamePlayTip Instance => SingletonController.Get<GamePlayTip>();

    public GamePlayTip()
    {
        Load("Json/GamePlayTipData", "S1");
        Load("Json/GamePlayTipData_s2", "S2");
    }

    /// <summary>The row of a key such as "S1_12".</summary>
    public GamePlayTipData? Find(string key) => _gameTipData.GetValueOrDefault(key);

    void Load(string resource, string world)
    {
        var file = Path.Combine(AppContext.BaseDirectory, "settings", resource + ".json");
        var document = JsonNode.Parse(File.ReadAllText(file));
        foreach (var row in document["game_play_tips"].Items)
        {
            var tips = new GamePlayTipData
            {
                stage = row["stage"].AsInt,
                index = row.TryGet("index", out var index) ? index.AsInt : -1,
                events = Numbers(row["events"]),
                twinkles = row.TryGet("twinkles", out var twinkles) ? Numbers(twinkles) : null,
            };
            // Stage 12 of the first world lands under "S1_12"; a second row for the same stage
            // replaces the first.
            _gameTipData[$"{world}_{tips.stage}"] = tips;
        }
    }

    static List<int> Numbers(JsonNode list) => [.. list.Items.Select(static item => item.AsInt)];
}
