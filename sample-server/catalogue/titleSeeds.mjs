/** The handwritten part of the catalogue: name | content type | genres | plot. */
export const TITLE_SEEDS = {
  Hindi: `
Raat Pali | show | Crime, Thriller | A night-shift constable in Kanpur notices that the same stolen scooter is reported every full moon.
Chhat Pe Chaand | movie | Romance, Comedy | Two families share one terrace, one water tank and, unknown to them, one engagement.
Dhuan Gali | show | Crime, Drama | Three sisters inherit a cloth shop and the debts of the men who used to run their street.
Teesri Ghanti | movie | Thriller, Mystery | A theatre prompter hears a real confession whispered in the pause before the third bell.
Jugni Express | movie | Adventure, Comedy | A runaway bride, a retired ticket checker and a goat cross six states in four days.
Neeli Batti | show | Drama, Thriller | The youngest collector of a flooded district has eleven days to save a dam and her name.
Patang Baaz | movie | Sports, Drama | The last kite maker of old Lucknow teaches a courier boy to cut strings, not corners.
Sarkari Bhoot | show | Comedy, Horror | A ghost refuses to leave the records room until someone stamps his pension file.
Mitti Ka Rang | movie | Drama, Family | A potter's daughter comes home from the city to sell the kiln, and lights it instead.
Aakhri Mehfil | movie | Musical, Drama | On the night a music hall closes, its singer finds the one listener who never clapped.
Kohra 47 | movie | Historical, Thriller | A signalman, a sleeping train and a border that was drawn while everybody slept.
Double Cutting | show | Comedy, Drama | A tea stall outside a courthouse knows every verdict a day early.
Bijli Rani | movie | Action, Comedy | The linewoman of a village without power takes on the man who bottled it.
Shatranj Mohalla | show | Mystery, Crime | Four old friends solve the lane's small crimes between two moves of an endless game.
Ghar Ek Station | tv-shows | Family, Comedy | Eleven relatives, one bathroom and a platform that runs through the living room.
Kaala Gulmohar | movie | Horror, Mystery | The tree behind the hostel blooms black the night before somebody disappears.
Udaan 1911 | movie | Historical, Adventure | Two mail clerks and a borrowed biplane attempt the first post by air.
Ek Cup Zyada | short_film | Romance | She always orders two cups; today somebody sits down.
Loha Singh Ki Ladki | movie | Sports, Drama | A wrestler's daughter trains at night because her father has forbidden the day.
Sapnon Ka Godown | movie | Fantasy, Family | A watchman guards the warehouse where unfinished dreams are kept.
Mukhbir 9 | show | Action, Thriller | The ninth informer is the only one still alive, and the only one never paid.
Halwai vs Halwai | show | Comedy, Family | Two sweet makers, one wedding season and a secret written in sugar.
Barsaat Unlimited | movie | Romance, Musical | A weather presenter who is always wrong falls for the farmer who believed her.
Antim Chapter | show | Mystery, Thriller | A publisher receives the last chapter of a novel whose author died before writing it.`,
  English: `
The Monsoon Ledger | show | Crime, Drama | An auditor follows missing rain through eleven water companies and one family.
Nine Lanterns | movie | Mystery, Thriller | Nine guests, nine lamps, and by midnight only the lighthouse keeper can count them.
Salt and Signal | movie | Drama, Romance | A radio operator on a closing island answers a voice that is forty years late.
Orbit for Two | movie | Sci-Fi, Romance | The last two people on a station agree not to talk about the one seat home.
Paper Tigers Club | show | Comedy, Drama | A support group for retired stuntmen takes one last, very slow job.
The Quiet Floor | show | Horror, Thriller | Apartment 13C has been empty for years; its lift button is always warm.
Saffron Heist | movie | Action, Crime | A spice trader, her accountant and forty grams worth more than gold.
Cloud Kitchen | show | Comedy, Romance | Two rival cooks share one stove, one rider and one very confused landlord.
Atlas of Small Gods | movie | Fantasy, Adventure | A mapmaker's apprentice is sent to chart the shrines that move at night.
Last Bus to Spiti | movie | Adventure, Drama | A driver on his final round picks up everybody he ever left behind.
Glass Monsoon | show | Sci-Fi, Thriller | In a city that predicts its crimes, a clerk receives tomorrow's report about herself.
Half a Century | movie | Sports, Biography | She opened the batting for thirty years and never once for a crowd.
Midnight at Marine Lines | movie | Romance, Drama | Two strangers miss the last train and decide to miss the first one too.
The Understudy | show | Drama, Mystery | An actress learns the lead's lines, then her habits, then her fears.
Kingdom of Reeds | documentary | Documentary | A year with the floating farmers of a lake that is slowly turning into land.
Dead Letter Society | show | Mystery, Comedy | A sorting office opens one undeliverable letter every Friday and delivers it anyway.
Ember Season | movie | Action, Drama | A fire crew holds a ridge for three nights while the valley decides whom to believe.
Tin Drum Cinema | documentary | Documentary | The man who carried films to villages by bicycle shows his own for the first time.
The Ninth Planetarium | short_film | Sci-Fi | A girl repairs a broken projector and notices a star that was not there before.
Low Tide | short_film | Drama | Two brothers have one hour of dry sand to settle an inheritance.
Hotel Parallel | show | Sci-Fi, Comedy | Every room has the same view, one day apart.
The Map Eaters | movie | Animation, Adventure | Three hungry moths eat the only road home and must remember it.`,
  Tamil: `
Karuppu Vellai | show | Crime, Thriller | A press photographer's old negatives show a minister where he swore he never was.
Kaatru Mozhi Illam | movie | Drama, Family | A grandmother who stopped speaking lets the wind chimes answer for her.
Madurai 625 | movie | Action, Crime | One pin code, two gangs and the postman both of them trust.
Mazhai Kaalam | movie | Romance | He fixes umbrellas, she forecasts drought; neither has been right for years.
Iravin Nizhal | show | Horror, Mystery | The temple lamps of a drowned village are lit again every new moon.
Thamarai Theru | tv-shows | Family, Comedy | Nine houses, one tap and an election for president every single month.
Vetri Vaasal | movie | Sports, Drama | A kabaddi coach with seven players and no ground rents the beach by the hour.
Kadal Kaditham | movie | Romance, Adventure | A bottle with a love letter comes back to the fisherman who threw it, answered.
Pandiya Puyal | movie | Historical, Action | A queen's shipwright builds the fleet that history says a storm sank.
Oru Naal Raja | movie | Comedy | A bus conductor wins a contest to run the city for one day, and nobody tells him it ended.
Sivappu Signal | show | Thriller, Action | Every red light in Chennai stops the same white van.
Nilavil Oru Kadai | short_film | Fantasy | A tea seller's kettle whistles from the moon.
Thozhil Nutpam | show | Comedy, Drama | Four engineers return to their village to sell an app to people who own one phone.
Yaazh Isai | movie | Musical, Historical | A harp with one string missing is played for the last time, twice.
Kallarai Thottam | movie | Mystery, Thriller | A gardener finds that the roses grow only over names that were never carved.`,
  Telugu: `
Rayalaseema Rocket | movie | Action, Comedy | A firecracker maker's wrong order arrives from the space centre.
Vennela Veedhi | show | Romance, Drama | On Moonlight Street the lamps go off at ten, and the letters start.
Godari Gattu Katha | movie | Drama, Family | Three generations of boatmen wait for a bridge that will end them.
Simha Garjana 2 | movie | Action | The lion of the hills comes down for the man who sold the forest twice.
Kotha Cinema | show | Comedy, Drama | A wedding videographer tells everybody that he is making a film, and then has to.
Agni Rekha | movie | Thriller, Action | A border engineer must cross the line that she drew.
Pelli Pandiri Police | movie | Comedy, Crime | Two constables guard a wedding where every guest is somebody's suspect.
Nalla Megham | show | Horror, Thriller | Rain falls on one house in Araku, from inside.
Chaduvu Kunna Dongalu | show | Crime, Comedy | Five graduates with perfect marks plan a perfectly marked robbery.
Deva Rayalu | movie | Historical, Drama | The court poet writes an ode that only the enemy will understand.
Ninnati Repu | movie | Sci-Fi, Romance | She remembers tomorrow; he keeps forgetting yesterday.
Palleturi Premier League | show | Sports, Comedy | Eleven farmers, one bat and a television contract signed by mistake.
Suryudu 24 Gantalu | movie | Thriller, Mystery | The sun does not set over Vizag, and nobody can sleep but the killer.
Mamidi Tota | short_film | Family | A boy counts mangoes so that his father will not have to sell the tree.`,
  Malayalam: `
Mazhayude Kanakku | movie | Drama, Mystery | A village clerk's rain diary proves that the flood was signed for.
Kaayal Police Station | show | Comedy, Crime | The only police boat in the backwaters has been stolen, from the police.
Ormayude Theevandi | movie | Romance, Drama | An old couple takes the same train in opposite directions.
Irutti Palam | movie | Thriller | A bridge inspector hears knocking from a pillar poured in 1988.
Chaya Kada Parliament | tv-shows | Comedy | The government falls three times a day, always before the snacks arrive.
Neelakurinji | movie | Romance, Adventure | A flower blooms every twelve years; this time she walks up to see it alone.
Vellam Kayariya Veedu | documentary | Documentary | One house, three floods and the marks that a family left on its wall.
Kaval Maram | movie | Horror, Drama | The tree was planted to keep something in.
Panthrandaam Pravu | show | Mystery, Thriller | Twelve homing pigeons are released; thirteen return.
Football Kavala | movie | Sports, Comedy | A junction with five roads and six clubs prepares for a final that nobody organised.
Sanchari Thoni | short_film | Adventure | A ferryman gives his last passenger the oar.
Adukkala Rahasyam | show | Drama, Family | Four women cook for an election and count the votes in spoons.`,
  Kannada: `
Malenadu Files | show | Crime, Mystery | A forest officer's lost notebook is found in a town with no forest.
Kempu Gulabi | movie | Romance | A florist sends the wrong roses to the right man for a year.
Hampi Kanasu | movie | Fantasy, Historical | A guide who tells the same story daily wakes up inside it.
Benki Kote | movie | Action, Historical | Forty defenders, one gate and a drum that must not stop.
Coffee Estate | show | Drama, Mystery | The harvest is good, the owner is missing, and the dogs know why.
Namma Ooru United | movie | Sports, Comedy | A landlord bets his field on a team that has to plough it first.
Mooru Daari | movie | Thriller | Three roads leave the village; three sons claim to have been on the same one.
Male Nilladu | short_film | Drama | An auto driver waits for a fare who asked him to wait in 1996.
Bengaluru After Ten | show | Romance, Comedy | A city closes, and six people with nowhere to go find one another.
Kaadina Haadu | documentary | Documentary | A sound recordist looks for a bird that only her grandmother has heard.`,
  Bengali: `
Howrah Bridge Blues | show | Crime, Drama | A retired inspector hears an unsolved case in a busker's new song.
Shesh Tram | movie | Drama, Romance | The last tram of Kolkata takes a turn that has no rails.
Rosogolla Rahasya | show | Comedy, Mystery | A prize sweet vanishes from a locked shop, and every uncle has a theory.
Megh Barir Meye | movie | Fantasy, Drama | She was born during a cloudburst, and clouds have visited ever since.
Kuashar Chithi | movie | Mystery, Thriller | Letters arrive at a hill school, dated next winter.
Sundarban 6 AM | documentary | Documentary | The honey collectors go in before the tide and count one another on the way out.
Paanch Phoron | movie | Family, Comedy | Five cousins inherit one kitchen and five recipes for the same fish.
Nishi Daak | movie | Horror | If it calls your name three times, it has been practising.
Phutpath Philharmonic | movie | Musical, Drama | A conductor without an orchestra rehearses with the traffic.
Kalo Kali | show | Crime, Thriller | A forger of old manuscripts is asked to forge her own alibi.`,
  Marathi: `
Deccan Deluxe | movie | Comedy, Adventure | A night bus breaks down, and its passengers vote on where it was going.
Kille Raigarh Beat | show | Action, Mystery | A fort guide, a police drone and a staircase that is on no plan.
Paus Patra | movie | Romance, Drama | A postwoman reads the letters that the rain has already opened.
Tamasha Talkies | movie | Musical, Drama | The last folk theatre troupe is booked by the multiplex that replaced it.
Chawl No. 7 | tv-shows | Family, Comedy | Forty rooms, one festival and a loudspeaker that nobody admits to owning.
Saat Baara | show | Crime, Drama | One land record, seven owners, twelve lies.
Akhada Queen | movie | Sports, Drama | The village ring has no door for women, so she digs a new ring.
Samudra Manus | short_film | Fantasy | A salt farmer finds a footprint that fills with the tide.`,
  Punjabi: `
Tractor To Toronto | movie | Comedy, Family | He promised to drive her to the airport; he did not say which one.
Sarson De Phul | movie | Romance, Drama | Two harvests, one dance and a letter in the wrong turban.
Pind Di Police | show | Comedy, Crime | The village has never had a crime, and its new officer needs one by Friday.
Dhol Jageya | movie | Musical | A drummer who lost his hearing leads the loudest wedding in Doaba.
Lahore Junction 1946 | movie | Historical, Romance | A ticket for two, bought a year too late.
Kabaddi Queen | movie | Sports, Action | She holds her breath for ninety seconds, and her village for a summer.
Khet Number Nau | show | Thriller, Drama | Something is buried in field nine, and the monsoon is early.`,
  Gujarati: `
Dikri Na Dabba | movie | Family, Comedy | A lunch-box mix-up brings a banker the best meal and the worst news of his life.
Rann Rangoli | movie | Romance, Musical | A white desert, a colour thief and nine nights of dancing.
Diamond Bazaar | show | Crime, Drama | One stone changes hands forty times in a day and weighs less each time.
Kathiyawad Kings | movie | Action, Historical | Two horsemen race to deliver a treaty that will put them out of work.`,
};
