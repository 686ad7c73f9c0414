import { city, province, territory } from './zone_tree';

export const west = [
  province(
    'BC',
    'Kongo-Central',
    city('MAT', 'Matadi', 'Matadi, Mvuzi, Nzanza'),
    city('BOM', 'Boma', 'Kabondo, Kalamu, Nzadi'),
    territory('KAS', 'Kasangulu', { sectors: 'Kasangulu, Luila, Lukunga-Mputu' }),
    territory('KIM', 'Kimvula', { sectors: 'Benga, Lubisi, Lula-Lumene' }),
    territory('LUK', 'Lukula', { sectors: 'Fubu, Kakongo, Patu, Tsanga-Sud, Tsundi-Sud' }),
    territory('LUO', 'Luozi', {
      sectors:
        'Balari, Kenge, Kimbanza, Kimumba, Kinkenge, Kivunda, Mbanza-Mona, Mbanza-Mwembe, Mbanza-Ngoyo, Mongo-Luala',
    }),
    territory('MAD', 'Madimba', { sectors: 'Luidi, Mfidi-Malele, Mfuma, Ngeba, Ngufu, Wungu' }),
    territory('MBA', 'Mbanza-Ngungu', {
      sectors: 'Boko, Gombe-Matadi, Gombe-Sud, Kivulu, Lunzadi, Ntimansi',
    }),
    territory('MOA', 'Moanda', { sectors: 'Assolongo, Boma-Bungu, La Mer' }),
    territory('SEK', 'Seke-Banza', { sectors: 'Bundi, Isangila, Lufu, Mbavu, Sumbi' }),
    territory('SON', 'Songololo', { sectors: 'Bamboma, Luima, Palabala, Wombo' }),
    territory('TSH', 'Tshela', {
      sectors: 'Bula-Naku, Loango, Lubolo, Lubuzi, Maduda, Mbanga, Nganda-Tsundi, Nzobe-Luzi',
    }),
  ),
  province(
    'KG',
    'Kwango',
    city('VKE', 'Kenge', 'Cinq Mai, Laurent-Désiré Kabila, Manonga, Masikita, Mavula'),
    territory('FES', 'Feshi'),
    territory('KAH', 'Kahemba'),
    territory('KAS', 'Kasongo-Lunda'),
    territory('KEN', 'Kenge', { sectors: 'Bukanga-Lonzo, Dinga, Kolokoso, Mosamba, Pelende-Nord' }),
    territory('POP', 'Popokabaka'),
  ),
  province(
    'KL',
    'Kwilu',
    city('BAN', 'Bandundu', 'Basoko, Disasi, Mayoyo'),
    city('KIK', 'Kikwit', 'Kazamba, Lukemi, Lukolela, Nzinda'),
    territory('BAG', 'Bagata', {
      sectors: 'Kidzweme, Kwango-Kasaï, Kwilu-Ntobere, Manzasay, Wamba-Fatundu',
    }),
    territory('BUL', 'Bulungu', {
      sectors: 'Dwe, Imbongo, Kilunda, Kipuka, Kwenge, Kwilu-Kimbata, Luniungu, Mikwi, Niadi-Nkara, Nko',
    }),
    territory('GUN', 'Gungu'),
    territory('IDI', 'Idiofa'),
    territory('MAS', 'Masi-Manimba'),
  ),
  province(
    'MN',
    'Maï-Ndombe',
    city('VIN', 'Inongo', 'Bonse, Mpolo, Mpongonzoli'),
    territory('BOL', 'Bolobo'),
    territory('INO', 'Inongo', { sectors: 'Basengele, Bolia, Inongo' }),
    territory('KIR', 'Kiri'),
    territory('KUT', 'Kutu'),
    territory('KWA', 'Kwamouth'),
    territory('MUS', 'Mushie'),
    territory('OSH', 'Oshwe'),
    territory('YUM', 'Yumbi'),
  ),
];
