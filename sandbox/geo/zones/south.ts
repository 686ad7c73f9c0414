import { city, province, territory } from './zone_tree';

export const south = [
  province(
    'HK',
    'Haut-Katanga',
    city('LUB', 'Lubumbashi', 'Annexe, Kamalondo, Kampemba, Katuba, Kenya, Lubumbashi, Ruashi', {
      Kampemba: 'Bel-Air, Bongonga, Hewa-Bora, Industriel, Kafubu, Kampemba, Kigoma',
      Lubumbashi: 'Gambela, Kalubwe, Kiwele, Lido-Golf, Lumumba, Makutano, Mampala, Upemba',
    }),
    city('LIK', 'Likasi', 'Kikula, Likasi, Panda, Shituru'),
    city('KSB', 'Kasumbalesa'),
    territory('KAM', 'Kambove', { sectors: 'Lufira, Source du Congo', chiefdoms: 'Basanga' }),
    territory('KAS', 'Kasenga', { sectors: 'Bakunda, Kafira, Kisamamba, Luapula' }),
    territory('KIP', 'Kipushi', { sectors: 'Bukanda', chiefdoms: 'Kaponda, Kinama' }),
    territory('MIT', 'Mitwaba', { sectors: 'Balomotwa, Banweshi', chiefdoms: 'Kyona-Ngoie' }),
    territory('PWE', 'Pweto', { sectors: 'Moero', chiefdoms: 'Kyona-Nzini, Mpweto, Mwenge' }),
    territory('SAK', 'Sakania', { sectors: 'Balala, Balamba, Baushi' }),
  ),
  province(
    'HL',
    'Haut-Lomami',
    city('VKA', 'Kamina', 'Dimayi, Kamina, Sobongo'),
    territory('BUK', 'Bukama', {
      sectors: 'Kapamayi, Lualaba',
      chiefdoms: 'Butumba, Kabondo-Dianda, Kibanda, Kinkondja, Umpungu',
    }),
    territory('KAB', 'Kabongo', { sectors: 'Nord-Baluba', chiefdoms: 'Kabongo, Kayamba' }),
    territory('KAM', 'Kamina', { chiefdoms: 'Kasongo-Nyembo, Kinda' }),
    territory('KAN', 'Kaniama'),
    territory('MAL', 'Malemba-Nkulu'),
  ),
  province(
    'LU',
    'Lualaba',
    city('KOL', 'Kolwezi', 'Dilala, Manika'),
    territory('DIL', 'Dilolo'),
    territory('KAP', 'Kapanga', { chiefdoms: 'Mwant-Yav' }),
    territory('LUB', 'Lubudi'),
    territory('MUT', 'Mutshatsha', { sectors: 'Lufupa, Luilu, Mukuleshi' }),
    territory('SAN', 'Sandoa'),
  ),
  province(
    'TA',
    'Tanganyika',
    city('VKA', 'Kalemie', 'Kalemie, Lac, Lukuga'),
    territory('KAB', 'Kabalo'),
    territory('KAL', 'Kalemie'),
    territory('KON', 'Kongolo'),
    territory('MAN', 'Manono'),
    territory('MOB', 'Moba'),
    territory('NYU', 'Nyunzu', { sectors: 'Nord-Lukuga, Sud-Lukuga' }),
  ),
];
