/*
 * Checks what a request consists of before it goes out: the query and its encoded form, the path
 * and arguments that Server methods produce, and the server address chosen from api.json. Called
 * with isBatch, a Server method returns its entry as JSON, which the tests compare as text without
 * sending anything. Two further tests use reflection to hold the enums of calls and arguments
 * against the methods, so a method added or renamed on one side alone shows up here.
 */
using System.Reflection;
using System.Text;
using KzmGameService;
using KzmGameService.Server;

namespace Zemvora2.Tests;

public sealed class RequestTests
{
    [Fact]
    public void A_form_has_fixed_bytes()
    {
        // dummy and device_id come first although they are passed last. A space becomes +, &
        // becomes %26 and é its two UTF-8 bytes, while ~ and * stay. An empty value keeps its
        // name.
        var query = RequestForm.Query(
            [("user_id", "123"), ("text", "a b&c~*é"), ("empty", ""), ("flag", "True")],
            5,
            "ab12"
        );

        Assert.Equal("dummy=5&device_id=ab12&user_id=123&text=a+b%26c~*%c3%a9&empty=&flag=True", query);
        var form = RequestForm.Write(query, RequestForm.KeyTable[7], 7, EMarketKey.a);
        Assert.Equal(FormMadeByAnotherTool, Encoding.ASCII.GetString(form));
    }

    /// <summary>
    /// Comparing with a fixed text, instead of decoding the form again, also catches a change made
    /// alike in writing and reading.
    /// </summary>
    const string FormMadeByAnotherTool =
        "_data=UkVVWUsIUBBRB0JaAgBvUFxcAgZUARFEFwdFPgoHCwZRBxZMUR1CDlcbWhEAAwZIH0dXAEQECR9dDBMQHA4RVwgDUFw3EUNS&_t=v1_7&_c=506acea3&_ca=a";

    /// <summary>
    /// Each row holds an entry, its path and its arguments. Underscores in a method's name become
    /// slashes in a lower-case path. The rows pick conversions that are easy to break: a null for
    /// vars or friend_list becomes an empty text, the null after the episode leaves no argument, a
    /// list is joined by commas, false is written False, and a JSON node goes in as quoted text.
    /// </summary>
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
    public void The_names_of_the_arguments_are_numbered_by_their_first_use()
    {
        // MAX, the last name, is no call and is skipped. The range [1..^1] cuts off the callback
        // in front and isBatch at the end. GetMethod throws if two methods match, so names must
        // differ by more than case.
        var used = Enum.GetNames<EServerMethod>()
            .SkipLast(1)
            .Select(static name =>
                typeof(KzmServer).GetMethod(
                    name,
                    BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase
                )!
            )
            .SelectMany(static method => method.GetParameters()[1..^1])
            .Select(static argument => argument.Name!.ToUpperInvariant());

        // GetNames follows the values of the enum, so a new argument has to be numbered where the
        // calls, taken in their own order, first use it. USER_ID stands in front whatever the
        // methods say.
        Assert.Equal(["USER_ID", .. used.Distinct(), "MAX"], Enum.GetNames<EServerRequestParameter>());
    }

    [Fact]
    public void The_first_server_that_fits_is_chosen_and_missing_settings_know_none()
    {
        // Nothing has been written to this path yet. Loading must still give usable settings: no
        // address, but field records in which cash is marked security.
        var file = Device.DataFolder + "/api.json";
        Assert.Equal("", ApiSpec.Load(file).GetServerUrl(EDeploy.STAGE, EMarket.google, ECountry.KO));
        Assert.True(ApiSpec.Load(file).Records[0].GetFieldData("cash")!.security);

        // a/ fails because NONE does not stand for KO. b/ and c/ both fit, and the earlier one
        // wins. ITEM_USE takes version 2 from the file, while ITEM is not listed and gets 1.
        File.WriteAllText(
            file,
            """
            {"versions": {"ITEM_USE": 2}, "servers": [
                {"url": "a/", "deployList": ["STAGE"], "marketList": ["google"], "countryList": ["NONE"]},
                {"url": "b/", "deployList": ["DEV", "STAGE"], "marketList": ["google"], "countryList": ["KO"]},
                {"url": "c/", "deployList": ["STAGE"], "marketList": ["google"], "countryList": ["KO"]}]}
            """
        );
        var settings = ApiSpec.Load(file);
        Assert.Equal("b/", settings.GetServerUrl(EDeploy.STAGE, EMarket.google, ECountry.KO));
        Assert.Equal((2, 1), (settings[EServerMethod.ITEM_USE]!.version, settings[EServerMethod.ITEM]!.version));
    }

    [Fact]
    public void Every_call_has_a_method()
    {
        var methods = typeof(Server).GetMethods().Select(method => method.Name.ToUpperInvariant()).ToHashSet();
        // Comparing with an empty list makes a failure print the names that have no method.
        Assert.Equal([], Enum.GetNames<EServerMethod>().Where(name => name != "MAX" && !methods.Contains(name)));
    }
}
