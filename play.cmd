@echo off
cd /d "%~dp0"
dotnet build src\Game -c Release -v quiet --nologo -clp:NoSummary || exit /b 1
dotnet artifacts\bin\Game\release\Game.dll %*
