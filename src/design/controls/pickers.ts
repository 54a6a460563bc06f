import { choisirUneHeure, choisirUnJour, estLa } from '../../phone/device/date-picker';
import { choisir, prendreAuCarre } from '../../phone/pictures/picture-picker';
import { dateDeLHeure, heureDeLaDate } from '../../sessions/rules/reminders';
import { jourDuCalendrier, jourLocal } from '../../store/rules/dates';

/** The address of a picture of the photo library; empty when none was chosen. */
export function choisirUneImage(): Promise<string> {
  return choisir(false);
}

export function choisirUneImageAuCarre(): Promise<string> {
  return choisir(true);
}

export function prendreUnePhotoAuCarre(): Promise<{ adresse: string; refusee: boolean }> {
  return prendreAuCarre();
}

export function leCalendrierEstLa(): boolean {
  return estLa();
}

/** No when the phone has no such dialog. No day to come can be chosen. */
export function ouvrirLeCalendrier({
  jour,
  onChoisi,
}: {
  jour: string | null | undefined;
  onChoisi: (jour: string) => void;
}): boolean {
  const maintenant = new Date();
  const auPlusTard = new Date(maintenant.getFullYear(), maintenant.getMonth(), maintenant.getDate(), 23, 59, 59);
  return choisirUnJour({
    ouvreSur: jourDuCalendrier(jour) ?? maintenant,
    auPlusTard,
    onChoisi: (date) => onChoisi(jourLocal(date)),
  });
}

/** No when the phone has no such dialog: the screen then shows its own. */
export function ouvrirLHorloge({
  heure,
  onChoisie,
}: {
  heure: string | null | undefined;
  onChoisie: (heure: string) => void;
}): boolean {
  return choisirUneHeure({
    ouvreSur: dateDeLHeure(heure),
    onChoisie: (date) => {
      const choisie = heureDeLaDate(date);
      if (choisie) onChoisie(choisie);
    },
  });
}
