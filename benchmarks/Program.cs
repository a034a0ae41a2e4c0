using BenchmarkDotNet.Running;
using Quorvex.Benchmarks;

// "battlefield", "scenes", "moments", "match", "soak", "lobby", "screen", "chat" and "board" need a window and measure whole frames; "sound" records a match; everything else goes to BenchmarkDotNet.
if (args is ["battlefield", .. var rest])
    BattlefieldFrames.Run(rest);
else if (args is ["scenes", .. var scenes])
    ScenePictures.Run(scenes);
else if (args is ["moments", .. var moments])
    MomentPictures.Run(moments);
else if (args is ["soak", .. var soak])
    MatchSoak.Run(soak);
else if (args is ["sound", .. var sound])
    MatchSound.Run(sound);
else if (args is ["match", .. var match])
    MatchFrames.Run(match);
else if (args is ["lobby", .. var lobby])
    LobbyFrames.Run(lobby);
else if (args is ["screen", .. var more])
    ScreenFrames.Run(more);
else if (args is ["chat", .. var chat])
    ChatFrames.Run(chat);
else if (args is ["board", .. var board])
    BoardFrames.Run(board);
else
    BenchmarkSwitcher.FromAssembly(typeof(ScreenFrames).Assembly).Run(args);
