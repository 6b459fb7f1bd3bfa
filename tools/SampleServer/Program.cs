/*
 * Runs the sample servers from the command line and steers them by lines from standard input.
 * Options are checked before the host is built, so a wrong one ends the process with 1 and opens
 * no port. The ready line comes after the setup, because a script that starts the program can wait
 * for it and read the ports there. The loop then turns each command into a property change or a
 * call on the host's servers. `quit` returns and so disposes the host, while the end of the input
 * leaves it running.
 */
using Client;
using SampleServer;

const string usage = """
    SampleServer [--game PORT] [--cross PORT] [--web PORT] [--settings FOLDER] [--files FOLDER] [--tables FOLDER]
                 [--characters FILE]
    Ports left out are chosen by the system. The file keeps the players' characters for the next server; without it they are
    forgotten. It prints one line with its ports when it is ready, then obeys these lines:
      cut                  cuts every connection
      pings on|off         answers pings or not
      accept on|off        accepts connections or refuses them
      resume on|off        lets clients go on with their session or not
      damaged, unknown     sends every client a damaged or an unknown message
      give N               puts one of the goods N into every player's bag
      pace N               sends updates with so many bytes a second; 0 is as fast as can be
      casts off|on         holds back the answers to casts, or sends them
      hits off|on          holds back the results of hits, or sends them
      rivals off|on        the fighters that the server moves stand still, or act
      refuse, repeat       refuses the next cast, or sends the last accepted one once more
      fight NAME           sends a fight's message in each fight that the server runs; without a name it lists them
      journal              prints the messages that the clients have sent, which were ignored, and what went wrong
      quit
    """;

string[] known = ["--game", "--cross", "--web", "--settings", "--files", "--tables", "--characters"];
var options = new Dictionary<string, string>();
// Arguments are read in pairs of name and value, so a name without a value is refused like an
// unknown one. An option given twice keeps its last value.
for (var i = 0; i < args.Length; i += 2)
{
    if (i + 1 == args.Length || !known.Contains(args[i]))
    {
        Console.Error.WriteLine(usage);
        return 1;
    }
    options[args[i]] = args[i + 1];
}

using var host = new SampleHost(
    options.GetValueOrDefault("--settings", Path.Combine(AppContext.BaseDirectory, "settings")),
    options.GetValueOrDefault("--files"), Port("--game"), Port("--cross"), Port("--web"),
    options.GetValueOrDefault("--tables"));
// A new account must now create its role by a message; otherwise `Entrance` would make one with
// the first hero at login.
host.Game.GivesHeroes = false;
if (options.TryGetValue("--characters", out var characters)) host.Game.KeepCharacters(characters);
Console.WriteLine($"ready game={host.Game.Port} cross={host.Cross.Port} web={host.Web.Port}");

while (Console.ReadLine()?.Trim() is { } line)
{
    switch (line)
    {
        case "": break;
        case "cut": host.Game.CutConnections(); break;
        case "pings on" or "pings off": host.Game.AnswersPings = line.EndsWith("on"); break;
        case "accept on" or "accept off": host.Game.AcceptsConnections = line.EndsWith("on"); break;
        case "resume on" or "resume off": host.Game.AllowsResuming = line.EndsWith("on"); break;
        case "damaged": host.Game.SendDamagedMessage(); break;
        case "unknown": host.Game.SendUnknownMessage(); break;
        // The guard also needs a patch server; without one, or with a bad number, the line falls
        // through to the usage text.
        case var pace when pace.StartsWith("pace ") && int.TryParse(pace[5..], out var speed) && host.Web.Patches is { } patches:
            patches.BytesPerSecond = speed;
            break;
        case var give when give.StartsWith("give ") && int.TryParse(give[5..], out var goods): host.Game.Give(goods); break;
        // The switch is reversed: "casts off" sets `HoldsCasts` to true. The next two commands
        // work the same way.
        case "casts on" or "casts off": host.Game.HoldsCasts = line.EndsWith("off"); break;
        case "hits on" or "hits off": host.Game.HoldsHits = line.EndsWith("off"); break;
        case "rivals on" or "rivals off": host.Game.RivalsRest = line.EndsWith("off"); break;
        case "refuse": host.Game.RefuseNextCast(); break;
        case "repeat": host.Game.RepeatCast(); break;
        case "fight": Console.WriteLine(string.Join(' ', GameServer.FightShows)); break;
        case var show when show.StartsWith("fight "):
            if (!host.Game.ShowInFight(show[6..].Trim())) Console.WriteLine("There is no such message, or no fight.");
            break;
        case "journal":
            // `Journal` is a copy made under the server's lock, so slow printing holds up no
            // client. It reaches back 10,000 messages at most.
            foreach (var (type, id, body) in host.Game.Journal)
                Console.WriteLine($"{type} {MessageCatalogue.Find(id)?.Stem ?? $"{id}"}, {body.Length} bytes"
                    + (host.Game.HasRule(id) ? "" : ", ignored: there is no rule for it"));
            foreach (var fault in host.Game.Faults) Console.WriteLine($"fault: {fault}");
            break;
        case "quit": return 0;
        default: Console.Error.WriteLine(usage); break;
    }
}
// Without a standard input the server runs until it is ended.
await Task.Delay(Timeout.Infinite);
return 0;

// A missing option becomes 0, which lets the system choose the port. Text that is no number throws
// before the host exists.
int Port(string option) => int.Parse(options.GetValueOrDefault(option, "0"));
