# Lets the group S-1-15-2-2 read the client's files, as which Electron's protected processes run: it may have lost that
# right where other programs have changed the folders above. The group's name would differ by language.
!macro customInstall
  nsExec::Exec '"$SYSDIR\icacls.exe" "$INSTDIR" /grant *S-1-15-2-2:(OI)(CI)(RX)'
  Pop $0
!macroend
