# Electron's protected processes read the client's files as members of this group, which has no such right where other
# programs have changed those of the folders above. Its number stands for its name, which differs by language.
!macro customInstall
  nsExec::Exec '"$SYSDIR\icacls.exe" "$INSTDIR" /grant *S-1-15-2-2:(OI)(CI)(RX)'
  Pop $0
!macroend
