using GameServer.Wire;
using Zemvora2.Popup.StageReady;

namespace Zemvora2.Play.Days;

/// <summary>Holds what the server was paid for starts against what the stages took along: nothing may be paid twice, or for nothing.</summary>
sealed class Fares(Journal journal)
{
    const int Heart = 0;

    readonly Dictionary<int, int> _paid = [],
        _taken = [];
    List<int> _prepaid = [];

    public void Enter(List<Entry> request)
    {
        foreach (var call in request)
            if (call.Api == "userattr/heart/decr")
                Add(_paid, Heart, 1);
            else if (call.Api == "item/use")
                foreach (var (item, count) in JsonNode.Parse(call.Args["items_count_set"]).Members)
                    Add(_paid, item.ToInt(), count.Value.ToInt());
    }

    /// <summary>
    /// Comes each frame: what isn't prepaid any more was taken along, or not paid after all. The stage that takes it has closed the popup
    /// that led there; a start that was refused, which may also come from within a stage, has not.
    /// </summary>
    public void Look()
    {
        if (ServerModel.Instance.user_id is null)
            return; // the preferences are nobody's
        var prepaid = StageFare.PrepaidItemIds.ToList();
        if (Screen.Scene == ESceneType.InGameScene && !PopupManager.Instance.Has<PopupStageReady>())
            foreach (var id in _prepaid.Except(prepaid))
                Add(_taken, id, 1);
        _prepaid = prepaid;
    }

    /// <summary>The program has ended. What it remembered as paid for, but hadn't asked for yet, makes the next start free.</summary>
    public void Waive()
    {
        Look();
        foreach (var id in _prepaid)
            if (_paid.GetValueOrDefault(id) == _taken.GetValueOrDefault(id))
                Add(_paid, id, 1);
    }

    /// <summary>For a map at rest. Items that are used on the board are no fare.</summary>
    public void Check()
    {
        foreach (var id in _taken.Keys.Union(_prepaid))
        {
            var (paid, owed) = (
                _paid.GetValueOrDefault(id),
                _taken.GetValueOrDefault(id) + _prepaid.Count(one => one == id)
            );
            if (paid != owed)
                journal.Fail($"{(id == Heart ? "hearts" : $"boosters {id}")} were paid {paid} times for {owed} starts");
        }
    }

    static void Add(Dictionary<int, int> books, int id, int count) => books[id] = books.GetValueOrDefault(id) + count;
}
