namespace Zemvora2;

/// <summary>One reward of an event, large, with its name and its count.</summary>
public sealed partial class EventRewardItem : KzmUI
{
    const string DefaultIcon = "item_5_0";

    public static string NameAndCount(string name, object count) =>
        "ITEM_NAME_AND_COUNT".Locale(name, count, "ITEM_COUNT_POSTFIX".Locale());

    public void SetReward(string name, string defaultName) =>
        AIMG_reward.SetSprite(name, defaultName, maintainSize: true);

    /// <summary>Shows the reward's first item.</summary>
    public void SetReward(ServerDatas.Reward reward)
    {
        if (ItemIdsData.ParseItemIDs(reward.item_ids) is not [var item, ..])
            return;
        SetReward($"item_{item.item_type}_{item.item_subId}", DefaultIcon);
        TXT_reward_info.Text = NameAndCount(item.name, item.item_count);
    }

    /// <summary>From "name:count:3_1", as a reward is kept until it was shown; any other text changes nothing.</summary>
    public void SetRewardByCacheInfo(string cacheInfo)
    {
        if (cacheInfo.Split(':') is not [var name, var count, var icon])
            return;
        SetReward("item_" + icon, DefaultIcon);
        TXT_reward_info.Text = NameAndCount(name, count);
    }
}
