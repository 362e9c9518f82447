using System.Text;
using KzmGameService.Server;

namespace Zemvora2.Tests;

public sealed class RequestTests
{
    [Fact]
    public void A_form_has_fixed_bytes()
    {
        var query = RequestForm.Query(
            [("user_id", "123"), ("text", "a b&c~*é"), ("empty", ""), ("flag", "True")],
            5,
            "ab12"
        );

        Assert.Equal("dummy=5&device_id=ab12&user_id=123&text=a+b%26c~*%c3%a9&empty=&flag=True", query);
        Assert.Equal(FormMadeByAnotherTool, Encoding.ASCII.GetString(RequestForm.Write(query, 7)));
    }

    const string FormMadeByAnotherTool =
        "_data=UkVVWUsIUBBRB0JaAgBvUFxcAgZUARFEFwdFPgoHCwZRBxZMUR1CDlcbWhEAAwZIH0dXAEQECR9dDBMQHA4RVwgDUFw3EUNS&_t=v1_7&_c=506acea3&_ca=a";

    public static TheoryData<JsonNode, string, string> Entries =>
        new()
        {
            {
                Server.Instance.animalFriend_slot_empty(null, 3, isBatch: true),
                "/animalfriend/slot/empty/v1",
                """{"slot_num":"3"}"""
            },
            {
                Server.Instance.logs_error(null, "it", null, isBatch: true),
                "/logs/error/v1",
                """{"msg":"it","vars":""}"""
            },
            {
                Server.Instance.episode_unlock(null, 2, null, isBatch: true),
                "/episode/unlock/v1",
                """{"episode":"2"}"""
            },
            {
                Server.Instance.friend_list_set(null, null, isBatch: true),
                "/friend/list/set/v1",
                """{"friend_list":""}"""
            },
            {
                Server.Instance.stageExt_info(null, ["1", "2"], isBatch: true),
                "/stageext/info/v1",
                """{"seasons":"1,2"}"""
            },
            {
                Server.Instance.stageExt_info_set(null, 1, -5, 1, false, isBatch: true),
                "/stageext/info/set/v1",
                """{"season":"1","stage":"-5","episode":"1","force":"False"}"""
            },
            {
                Server.Instance.item_attr(null, "99", JsonNode.Parse("""{"count":0}"""), isBatch: true),
                "/item/attr/v1",
                """{"item_id":"99","item_attr":"{\"count\":0}"}"""
            },
            {
                Server.Instance.message_statByPlatformID(null, "p", isBatch: true),
                "/message/statbyplatformid/v1",
                """{"platform_id":"p"}"""
            },
        };

    [Theory, MemberData(nameof(Entries))]
    public void Arguments_go_as_texts_under_their_names(JsonNode entry, string api, string args)
    {
        Assert.Equal(api, entry["api"].Value);
        Assert.Equal(args, entry["args"].ToString());
    }

    [Fact]
    public void Every_call_has_a_method()
    {
        var methods = typeof(Server).GetMethods().Select(method => method.Name.ToUpperInvariant()).ToHashSet();
        Assert.Equal([], Enum.GetNames<EServerMethod>().Where(name => !methods.Contains(name)));
    }
}
