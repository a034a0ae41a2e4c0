@echo off
setlocal
cd /d "%~dp0"
if "%~1"=="--serve" goto serve
dotnet build play.slnf -c Release -v quiet --nologo -clp:NoSummary || exit /b 1
set "profile=default"
for %%v in (host shifted alone last ends) do set "%%v="
for %%w in (%*) do call :read %%w
if defined alone goto alone
rem No server starts for a word that the game does not know.
if not "%~1"=="" dotnet artifacts\bin\Game\release\Game.dll %* --check || exit /b 1
if not defined host set "host=%profile%"
set "server=%LOCALAPPDATA%\quorvex\%host%\server"
rem The server ends when the game's output does.
dotnet artifacts\bin\Game\release\Game.dll %* --server "%server%\ports.json" | .\play.cmd --serve
exit /b

rem It ends in order when its input closes. After any other end it comes back, on the same ports;
rem but one that cannot start does not hear it close, and must not try for ever.
:serve
dotnet artifacts\bin\Server\release\Server.dll --data "%server%" %shifted% >nul && exit /b
set /a ends+=1
if %ends% geq 60 exit /b 1
ping -n 2 127.0.0.1 >nul
goto serve

:alone
dotnet artifacts\bin\Game\release\Game.dll %*
exit /b

:read
if "%last%"=="--profile" set "profile=%~1"
rem Plays on the server of that profile.
if "%last%"=="--with" set "host=%~1"
if "%last%"=="--time-offset" set "shifted=--time-offset %1"
for %%t in (--help --server --gallery --watch --play --replay) do if "%~1"=="%%t" set "alone=yes"
set "last=%~1"
exit /b
