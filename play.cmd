@echo off
cd /d "%~dp0"
dotnet build play.slnf -c Release -v quiet --nologo -clp:NoSummary || exit /b 1
set "server=%LOCALAPPDATA%\quorvex\default\server"
rem The server ends when the game's output does.
dotnet artifacts\bin\Game\release\Game.dll --server "%server%\ports.json" %* | dotnet artifacts\bin\Server\release\Server.dll --data "%server%" >nul
