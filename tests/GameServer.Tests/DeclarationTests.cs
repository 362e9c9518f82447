/*
 * Adds a class with a second handler for item/use to the server's own types and expects
 * FeatureCatalog to throw an error that names it.
 */
namespace GameServer.Tests;

public class DeclarationTests
{
    [Fact]
    public void A_call_declared_twice_stops_the_server_and_is_named()
    {
        Type[] types = [.. typeof(LocalServer).Assembly.GetTypes(), typeof(SecondItemFeature)];

        var error = Assert.Throws<InvalidOperationException>(() => new FeatureCatalog(types));

        Assert.EndsWith("SecondItemFeature.Use: item/use is declared twice.", error.Message);
    }

    static class SecondItemFeature
    {
        /// <summary>
        /// Differs from item/use in its capitals only, which must not hide the clash.
        /// </summary>
        [Api("Item/Use")]
        public static void Use(Call call) { }
    }
}
