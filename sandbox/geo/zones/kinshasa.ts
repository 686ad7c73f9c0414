import { commune, province } from './zone_tree';

/** The capital is a city and a province at once. */
const communes = [
  commune(
    'CD-KN-BAN',
    'Bandalungwa',
    'Adoula, Bisengo, Kasa-Vubu, Lingwala, Lubudi, Lumumba, Makelele, Tshibangu',
  ),
  commune(
    'CD-KN-BAR',
    'Barumbu',
    'Bitshaku-Tshaku, Funa I, Funa II, Kapinga-Bapu, Kasaï, Libulu, Mozindo, Ndolo, Tshimanga',
  ),
  commune(
    'CD-KN-BUM',
    'Bumbu',
    'Dipiya, Kasaï, Kwango, Lokoro, Lukenie, Maïndombe, Matadi, Mbandaka, Mfimi, Mongala, Ntomba, Ubangi',
  ),
  commune(
    'CD-KN-GOM',
    'Gombe',
    'Batetela, Cliniques, Commerce, Croix-Rouge, Fleuve, Gare, Golf, Haut-Commandement, Lemera, Révolution',
  ),
  commune('CD-KN-KAL', 'Kalamu', 'Immo-Congo, Kauka, Kimbangu, Matonge, Pinzi, Yolo-Nord, Yolo-Sud'),
  commune(
    'CD-KN-KAS',
    'Kasa-Vubu',
    'Anciens-Combattants, Assossa, Katanga, Lodja, Lubumbashi, Onatra, Salongo',
  ),
  commune(
    'CD-KN-KMB',
    'Kimbanseke',
    'Biyela, Disasi, Kamboko, Kasa-Vubu, Kikimi, Kingasani, Kisantu, Luebo, Malonda, Mangana, Maviokele, Mikondo, Mokali, Nsanga, Salongo, Wangata',
  ),
  commune('CD-KN-KNS', 'Kinshasa', 'Aketi, Boyoma, Djalo, Madimba, Mongala, Ngbaka, Pende'),
  commune('CD-KN-KNT', 'Kintambo', 'Itimbiri, Kilimani, Lisala, Lubudi-Luka, Nganda, Salongo, Tshinkela'),
  commune(
    'CD-KN-KSS',
    'Kisenso',
    '17 Mai, Amba, Bikanga, Dingi-Dingi, Kisenso-Gare, Kumbu, Libération, Mbuku, Mission, Mujinga, Ngomba, Nsola, Paix, Regideso, Révolution',
  ),
  commune(
    'CD-KN-LEM',
    'Lemba',
    'Commercial, Échangeur, École, Foire, Gombele, Kemi, Kimpwanza, Livulu, Masano, Mbanza-Lemba, Molo, Righini, Salongo',
  ),
  commune(
    'CD-KN-LIM',
    'Limete',
    'Agricole, Funa, Industriel, Kingabwa, Masiala, Mateba, Mbamu, Mfumu-Mvula, Mombele, Mosoko, Ndanu, Nzadi, Résidentiel, Salongo',
  ),
  commune(
    'CD-KN-LIN',
    'Lingwala',
    '30 Juin, Lokole, Lufungula, Ngunda-Lokombe, Paka-Djuma, Singa-Mopepe, Voix du Peuple',
  ),
  commune(
    'CD-KN-MAK',
    'Makala',
    'Bagata, Bolima, Kisantu, Kwango, Lemba-Village, Mabulu, Malala, Mawanga, Mfidi, Selo, Tampa, Uele, Wamba',
  ),
  commune('CD-KN-MAL', 'Maluku', 'Dumi, Kingakati, Kinguma, Maluku, Mangengenge, Mbankana, Menkao, Yoso'),
  commune(
    'CD-KN-MAS',
    'Masina',
    'Abattoir, Lokari, Mapela, Nzuzi wa Mbombo, Pelende, Petro-Congo, Sans-Fil, Télévision',
  ),
  commune(
    'CD-KN-MAT',
    'Matete',
    'Anunga, Kinsaku, Lokele, Lubefu, Lumumba, Lunionzo, Malandi, Marais, Mutoto, Ngilima, Ngufu, Sankuru, Totaka, Vitamine',
  ),
  commune(
    'CD-KN-MON',
    'Mont-Ngafula',
    'Cité Verte, Kimbondo, Kimwenza, Mama-Mobutu, Masanga-Mbila, Matadi-Kibala, Matadi-Mayo, Mitendi, Ngansele',
  ),
  commune(
    'CD-KN-NDJ',
    'Ndjili',
    'Quartier 1, Quartier 2, Quartier 3, Quartier 4, Quartier 5, Quartier 6, Quartier 7, Quartier 8, Quartier 9, Quartier 10, Quartier 11, Quartier 12, Quartier 13',
  ),
  commune('CD-KN-NGB', 'Ngaba', 'Baobab, Bulambemba, Luyi, Mateba, Mpila, Mukulua'),
  commune(
    'CD-KN-NGA',
    'Ngaliema',
    'Anciens-Combattants, Basoko, Binza-Delvaux, Binza-Météo, Binza-Ozone, Binza-Pigeon, Binza-UPN, Djelo-Binza, Joli-Parc, Kimpe, Kinkenda, Kinsuka-Pêcheur, Lonzo, Lukunga, Ma Campagne, Manenga, Mama-Yemo, Ngomba-Kikusa, Punda',
  ),
  commune(
    'CD-KN-NGI',
    'Ngiri-Ngiri',
    '24 Novembre, Assossa, Diangenda, Diomi, Elengesa, Khartoum, Petit-Petit, Saïo',
  ),
  commune('CD-KN-NSE', 'Nsele', 'Badara, Bibwa, Kinkole, Mikonga, Mpasa I, Mpasa II'),
  commune(
    'CD-KN-SEL',
    'Selembao',
    'Badiadingi, Cité Verte, Herady, Kalunga, Libération, Madiata, Muana-Tunu, Ndombe, Ngafani, Nkingu, Nkombe, Nkulu',
  ),
];

export const kinshasa = province('KN', 'Kinshasa', {
  name: 'Kinshasa',
  level: 'CITY',
  code: 'KIN',
  inside: communes,
});
