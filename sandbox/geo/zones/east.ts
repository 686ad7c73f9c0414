import { city, province, territory } from './zone_tree';

export const east = [
  province(
    'IT',
    'Ituri',
    city('BUN', 'Bunia', 'Mbunya, Nyakasanza, Shari'),
    territory('ARU', 'Aru', { chiefdoms: 'Aluru, Kakwa, Kaliko-Omi, Lu, Ndo, Nio-Kamule, Otso, Zaki' }),
    territory('DJU', 'Djugu', {
      sectors: 'Banyali-Kilo, Walendu-Djatsi, Walendu-Pitsi, Walendu-Tatsi',
      chiefdoms: 'Bahema-Badjere, Bahema-Baguru, Bahema-Banywagi, Bahema-Nord, Mabendi, Mambisa, Ndo-Okebo',
    }),
    territory('IRU', 'Irumu', {
      chiefdoms:
        'Andisoma, Babelebe, Baboa-Bokoe, Bahema-Boga, Bahema-Mitego, Bahema-Sud, Banyari-Tchabi, Basili, Mobala, Walendu-Bindi, Walese-Vonkutu',
    }),
    territory('MAH', 'Mahagi', {
      chiefdoms: 'Alur-Djuganda, Anghal, Djukoth, Mokambo, Panduru, Wagongo, Walendu-Watsi, War-Palara',
    }),
    territory('MAM', 'Mambasa', {
      chiefdoms: 'Babila-Babombi, Babila-Bakwanza, Bandaka, Bombo, Walese-Dese, Walese-Karo',
    }),
  ),
  province(
    'NK',
    'Nord-Kivu',
    city('GOM', 'Goma', 'Goma, Karisimbi', {
      Goma: 'Himbi, Katindo, Keshero, Lac Vert, Les Volcans, Mapendo, Mikeno',
      Karisimbi:
        'Bujovu, Kahembe, Kasika, Katoyi, Mabanga-Nord, Mabanga-Sud, Majengo, Mugunga, Murara, Ndosho, Virunga',
    }),
    city('VBE', 'Beni', 'Beu, Bungulu, Mulekera, Ruwenzori'),
    city('BUT', 'Butembo', 'Bulengera, Kimemi, Mususa, Vulamba'),
    territory('BEN', 'Beni', { sectors: 'Beni-Mbau, Ruwenzori', chiefdoms: 'Bashu, Watalinga' }),
    territory('LUB', 'Lubero', { sectors: 'Bapere', chiefdoms: 'Bamate, Baswagha, Batangi' }),
    territory('MAS', 'Masisi', { sectors: 'Katoyi, Osso-Banyungu', chiefdoms: 'Bahunde, Bashali' }),
    territory('NYI', 'Nyiragongo', { chiefdoms: 'Bukumu' }),
    territory('RUT', 'Rutshuru', { chiefdoms: 'Bwisha, Bwito' }),
    territory('WAL', 'Walikale', { sectors: 'Bakano, Wanianga' }),
  ),
  province(
    'SK',
    'Sud-Kivu',
    city('BUK', 'Bukavu', 'Bagira, Ibanda, Kadutu', {
      Ibanda: 'Ndendere, Nyalukemba, Panzi',
      Kadutu: 'Cimpunda, Kajangu, Kasali, Mosala, Nkafu, Nyakaliba, Nyamugo',
    }),
    city('BAR', 'Baraka'),
    city('KMT', 'Kamituga'),
    city('VUV', 'Uvira', 'Kalundu, Kavimvira, Mulongwe'),
    territory('FIZ', 'Fizi', { sectors: 'Lulenge, Mutambala, Ngandja, Tanganyika' }),
    territory('IDJ', 'Idjwi', { chiefdoms: 'Ntambuka, Rubenga' }),
    territory('KAB', 'Kabare', { chiefdoms: 'Kabare, Nindja' }),
    territory('KAL', 'Kalehe', { chiefdoms: 'Buhavu, Buloho' }),
    territory('MWE', 'Mwenga', {
      sectors: 'Itombwe',
      chiefdoms: 'Basile, Burhinyi, Luhwindja, Lwindi, Wamuzimu',
    }),
    territory('SHA', 'Shabunda', { chiefdoms: 'Bakisi, Wakabango I' }),
    territory('UVI', 'Uvira', { chiefdoms: 'Bafuliiru, Bavira, Plaine de la Ruzizi' }),
    territory('WAL', 'Walungu', { chiefdoms: 'Kaziba, Ngweshe' }),
  ),
  province(
    'MA',
    'Maniema',
    city('KIN', 'Kindu', 'Alunguli, Kasuku, Mikelenge'),
    territory('KAB', 'Kabambare'),
    territory('KAI', 'Kailo'),
    territory('KAS', 'Kasongo'),
    territory('KIB', 'Kibombo'),
    territory('LUB', 'Lubutu', { sectors: 'Bitule, Obokote' }),
    territory('PAN', 'Pangi'),
    territory('PUN', 'Punia'),
  ),
];
