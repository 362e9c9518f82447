using System.Text;
using KzmGameService.Server;
using Zemvora2;

namespace KzmGameService;

/// <summary>
/// The one request whose answer was lost. It is sent again, in the same bytes, before anything else is said to the server, which acts
/// on them once; until then the same wish means this request, and afterwards every wish is a new one.
/// </summary>
/// <param name="Goods">What the player had when it seemed to fail.</param>
sealed record LostRequest(EServerMethod Api, byte[] Form, string Wish, string Goods)
{
    const string Key = "UNANSWERED_REQUEST";

    /// <summary>It outlasts the program, with the preferences of the player who made it. A damaged one counts as none.</summary>
    public static LostRequest? Current
    {
        get =>
            JsonNode.TryParse(PlayerPrefsHelper.GetString(Key), out var kept)
            && Enum.TryParse<EServerMethod>(kept[0].Value, out var api)
                ? new(api, Encoding.ASCII.GetBytes(kept[1].Value), kept[2].Value, kept[3].Value)
                : null;
        set
        {
            if (value is null)
                PlayerPrefsHelper.DeleteKey(Key);
            else
                PlayerPrefsHelper.SetString(Key, value.ToText());
        }
    }

    /// <summary>Hearts are left out: they come back by themselves.</summary>
    public static string GoodsNow => $"{Balance}|{Others}";

    /// <summary>What every login tells.</summary>
    static string Balance
    {
        get
        {
            var model = ServerModel.Instance;
            var items = model.item_set.Select(static item => $"{item.Key}×{item.Value.count}").Order();
            return $"{model.user_attr.cash} {model.user_attr.coin} {string.Join(' ', items)}";
        }
    }

    /// <summary>What the game asks for only after the login.</summary>
    static string Others
    {
        get
        {
            var model = ServerModel.Instance;
            var items = model.contest_item_set.Select(static item => $"{item.Key}×{item.Value.count}").Order();
            return $"{model.message_stat.total_cnt} {string.Join(' ', items)}";
        }
    }

    public bool HasChangedGoods(bool wasBeforeLogin) =>
        wasBeforeLogin ? !Goods.StartsWith(Balance + '|', StringComparison.Ordinal) : Goods != GoodsNow;

    public bool IsSentBy(KzmServerRequestManager.ServerRequestData request) => Form.SequenceEqual(request.formData);

    string ToText() => JsonNode.Array([$"{Api}", Encoding.ASCII.GetString(Form), Wish, Goods]).ToString();
}
