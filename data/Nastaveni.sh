# Brings the settings of an installation when they have changed: sh Nastaveni.sh SOURCE SETTINGS DELIVERED
# What its user has set in SETTINGS stays until then. DELIVERED is the source that it got last; times don't
# tell, for a clone may be copied without them.
set -e
Source=$1 Settings=$2 Delivered=$3
[ -e "$Delivered" ] || [ ! "$Settings" -nt "$Source" ] || cp "$Source" "$Delivered" # of a build that kept none
if [ ! -e "$Settings" ] || ! cmp -s "$Source" "$Delivered"; then
    cp "$Source" "$Settings.new"
    mv "$Settings.new" "$Settings"
    cp "$Source" "$Delivered"
fi
