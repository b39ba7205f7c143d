/** What the demo's people say, in the languages that the local server knows: the same phrase in each row. */
export const PHRASES: readonly Readonly<Record<'en' | 'fr' | 'es' | 'de', string>>[] = [
  {
    en: 'Can the two islands keep their colour?',
    fr: 'Est-ce que les deux îles peuvent garder leur couleur ?',
    es: '¿Pueden las dos islas conservar su color?',
    de: 'Können die beiden Inseln ihre Farbe behalten?',
  },
  {
    en: 'The new map is ready.',
    fr: 'La nouvelle carte est prête.',
    es: 'El nuevo mapa está listo.',
    de: 'Die neue Karte ist fertig.',
  },
  {
    en: 'Is the map ready?',
    fr: 'Est-ce que la carte est prête ?',
    es: '¿Está listo el mapa?',
    de: 'Ist die Karte fertig?',
  },
  {
    en: 'The trail is closed.',
    fr: 'Le sentier est fermé.',
    es: 'El sendero está cerrado.',
    de: 'Der Weg ist gesperrt.',
  },
  {
    en: 'When does the ferry leave?',
    fr: 'Quand est-ce que le ferry part ?',
    es: '¿Cuándo sale el ferry?',
    de: 'Wann fährt die Fähre ab?',
  },
  {
    en: 'I am sending you the invoice today.',
    fr: "Je vous envoie la facture aujourd'hui.",
    es: 'Hoy le envío la factura.',
    de: 'Ich schicke Ihnen heute die Rechnung.',
  },
  {
    en: 'Can you send me the invoice, please?',
    fr: "Pouvez-vous m'envoyer la facture, s'il vous plaît ?",
    es: '¿Puede enviarme la factura, por favor?',
    de: 'Können Sie mir bitte die Rechnung schicken?',
  },
  {
    en: 'We will look at it tomorrow.',
    fr: 'Nous le regarderons demain.',
    es: 'Lo miraremos mañana.',
    de: 'Wir sehen es uns morgen an.',
  },
  {
    en: 'Thank you for your help.',
    fr: 'Merci pour votre aide.',
    es: 'Gracias por su ayuda.',
    de: 'Danke für Ihre Hilfe.',
  },
  { en: 'Thank you very much!', fr: 'Merci beaucoup !', es: '¡Muchas gracias!', de: 'Vielen Dank!' },
  { en: 'See you tomorrow!', fr: 'À demain !', es: '¡Hasta mañana!', de: 'Bis morgen!' },
  { en: 'Good morning!', fr: 'Bonjour !', es: '¡Buenos días!', de: 'Guten Morgen!' },
  { en: 'Hello!', fr: 'Salut !', es: '¡Hola!', de: 'Hallo!' },
  { en: 'Yes.', fr: 'Oui.', es: 'Sí.', de: 'Ja.' },
  { en: 'No.', fr: 'Non.', es: 'No.', de: 'Nein.' },
];
