/*
 * Takes a list of posted forms through one database transaction and fills in their answers only
 * after the commit. Each request runs inside a savepoint: its form is read into an entry, a
 * remembered answer is looked up, the handlers run, the players are saved, and Write turns what
 * the handlers asked to show into JSON. A refusal or fault rolls back that request alone, while a
 * failed commit turns the whole list into errors. The player store is shared by the requests and
 * emptied after each, so calls of the public Serve must not overlap.
 */
using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using GameServer.Content;
using GameServer.Play;
using GameServer.Players;
using GameServer.Wire;
using Microsoft.Data.Sqlite;

namespace GameServer;

/// <summary>A posted form on its way to its answer.</summary>
sealed class Request(string path, ReadOnlyMemory<byte> form)
{
    public string Path => path;
    public ReadOnlySpan<byte> Form => form.Span;

    /// <summary>Null until the answer is safe to send.</summary>
    public byte[]? Answer { get; set; }
}

/// <summary>Answers requests one after the other. All calls of a request take effect, or none.</summary>
sealed class Desk(Database database, Tables tables, string[] keys, TimeProvider clock, Action<string> log)
{
    readonly PlayerStore _players = new(database);
    readonly Repeats _repeats = new(database);

    /// <summary>Whoever waits at the same time shares one write to the disk. Nobody is answered before it.</summary>
    public void Serve(IReadOnlyList<Request> requests)
    {
        // At least 1, because stored times use 0 for "never".
        long now = Math.Max(1, clock.GetUtcNow().ToUnixTimeMilliseconds());
        List<JsonObject> answers;
        try
        {
            using var transaction = database.Begin();
            // The spread runs the requests here and now, in their order; a lazy sequence would run
            // them after the commit.
            answers = [.. requests.Select(request => Serve(request, transaction, now))];
            transaction.Commit();
        }
        catch (Exception fault)
        {
            // Without a commit nothing of the list is stored, so even requests that went well are
            // answered with a fault.
            log($"The players cannot be written: {fault}");
            answers = [.. requests.Select(request => Error(ErrorCode.ServerFault, request.Path))];
        }
        foreach (var (request, data) in requests.Zip(answers))
            request.Answer = Encoding.UTF8.GetBytes(new JsonObject { ["_stm"] = now, ["data"] = data }.ToJsonString());
    }

    JsonObject Serve(Request request, SqliteTransaction transaction, long now)
    {
        const string Start = "request";
        string api = request.Path;
        transaction.Save(Start);
        try
        {
            var entry = Entry.Read(request.Path, RequestForm.Read(request.Form, keys));
            // From here on, the log and the error name the call that was read instead of the raw
            // path.
            api = entry.Api;
            return Answer(entry, request.Form, now);
        }
        catch (Exception error)
        {
            // SQLite keeps a savepoint after rolling back to it, so the release below is needed on
            // this way too.
            transaction.Rollback(Start);
            log(error is Refusal ? $"{api} refused: {error.Message}" : $"{api} failed: {error}");
            return Error(error is Refusal refusal ? refusal.Code : ErrorCode.ServerFault, api);
        }
        finally
        {
            transaction.Release(Start);
            // The next request must not find players that this one changed without saving them.
            _players.Forget();
        }
    }

    JsonObject Answer(Entry request, ReadOnlySpan<byte> form, long now)
    {
        string deviceId = request.Args.GetValueOrDefault("device_id", "");
        // A form sent again by the same device runs no handler. Its records are still written from
        // the player as they are now.
        if (_repeats.Find(deviceId, form) is { } earlier)
            return Write(earlier, now);

        var answer = new Answer();
        // A login may come without an id; the handlers then start without a player.
        if (request.Args.GetValueOrDefault("user_id", "") is { Length: > 0 } id)
            answer.PlayerId = Find(id, now).Id;
        if (request.Api == Apis.Batch)
            RunAll(Entry.ReadBatch(request.Args.GetValueOrDefault("batch_list", "")), answer, now);
        else
            Run(request, answer, now);
        // An answer is remembered only if Save returns true, and in the same savepoint, so the
        // change and its answer are stored or lost together.
        if (_players.Save())
            _repeats.Keep(deviceId, form, answer);
        return Write(answer, now);
    }

    void RunAll(List<Entry> batch, Answer answer, long now)
    {
        // Checked before the first entry runs. Entries that name no player pass.
        if (
            batch.Any(entry =>
                entry.Args.TryGetValue("user_id", out string? id)
                && id != answer.PlayerId.ToString(CultureInfo.InvariantCulture)
            )
        )
            throw new Refusal(ErrorCode.BadRequest, "the batch holds calls of another player");
        // Asked before the loop, since the entries change the player. In a first run a refusal
        // leaves this method and undoes the whole batch; in a repeat it skips just that entry.
        bool isRepeat = _players.Find(answer.PlayerId) is { } player && Repeats.WasApplied(player, batch);
        foreach (var entry in batch)
            try
            {
                Run(entry, answer, now);
            }
            catch (Refusal) when (isRepeat)
            {
                // What was there the first time may be used up by now.
            }
        // The answer got lost: the entries ran only to tell again what it showed.
        if (isRepeat)
            _players.Forget();
    }

    void Run(Entry entry, Answer answer, long now)
    {
        // The player is looked up for each entry, as an earlier one may have set who it is. An
        // unknown call is no refusal, so it doesn't undo the rest of a batch.
        if (Apis.All.TryGetValue(entry.Api, out var handle))
            handle(new Call(entry, _players.Find(answer.PlayerId), answer, tables, _players, now));
        else if (!Apis.IsLog(entry.Api))
            log($"{entry.Api} is not known here: answered without an effect");
    }

    JsonObject Write(Answer answer, long now)
    {
        var data = answer.Results;
        if (_players.Find(answer.PlayerId) is { } player)
        {
            // This comes after Save, or without one for a repeat, so it only brings the hearts in
            // the answer up to date. Records are read here, at the end, and show the outcome of
            // all calls.
            Hearts.Recharge(player, tables, now);
            foreach (string record in answer.Records)
                data[record] = Records.All[record](player);
            if (answer.StageSeason > 0)
                data["stage_set"] = Records.Stages(
                    answer.StageSeason,
                    player.Seasons[answer.StageSeason],
                    answer.Stages
                );
            if (answer.Episodes.Count > 0)
                data["episode_set_set"] = Records.Episodes(player, answer.Episodes);
        }
        // Outside of the player's block: tables are sent even when the answer has no player.
        if (answer.Tables.Count > 0)
            data["statics"] = tables.Envelope(answer.Tables);
        return data;
    }

    Player Find(string id, long now)
    {
        // An id that is no number is refused just like a number nobody has.
        var player =
            (long.TryParse(id, CultureInfo.InvariantCulture, out long number) ? _players.Find(number) : null)
            ?? throw new Refusal(ErrorCode.UnknownPlayer, $"there is no player {id}");
        Hearts.Recharge(player, tables, now);
        return player;
    }

    /// <summary>Stands alone: a client applies whatever comes beside it.</summary>
    static JsonObject Error(ErrorCode code, string api) =>
        new()
        {
            ["error"] = new JsonObject
            {
                ["code"] = ((int)code).ToString(CultureInfo.InvariantCulture),
                ["msg"] = code.ToString(),
                ["data"] = "",
                ["api"] = api,
            },
        };
}
