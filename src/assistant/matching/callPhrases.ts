/**
 * How people on site call for help, in both languages and in dialect. What is missed here can cost a life, and what is
 * wrongly taken for a call costs one line, so the lists are generous.
 *
 * The words are folded, with commas between the phrases. A phrase begins where a word begins and may end within one;
 * "#" says that the word ends there, and (a|b) leaves a choice.
 */

const BODY =
  '(finger|thumb|hand|arm|leg|foot|feet|toe|head|neck|back|eye|face|skin|wrist|ankle|knee|chest|rib|throat|teeth|shoulder|stomach|heart|lips|clothes|sleeve)'
/**
 * Whose limb it is, or how many, between a verb of hurting and BODY. Articles and numbers may
 * stand here because the verb before them has already told of harm: "lost two fingers" is read as
 * lost, two, finger, an s and the end of the word. The phrase that needs no verb keeps a shorter
 * list of its own, with his, her, my and their, so "a hand" by itself is no call. A word added
 * here does not reach that phrase.
 */
const WHOSE = '(his|her|my|their|your|a|an|the|one|two|three)'
/**
 * Who may be in trouble. The brackets matter, here as in the other building blocks: without them
 * the bars would cut "${SOMEONE} needs? help#" apart, and "he" alone would be a call. Where a
 * phrase goes on, a space has to follow, so just the whole word fits. As a first half in
 * CALLS_TOGETHER it is open at its end and "he" fits "helmet" as well, which is why the second
 * half has to be there too. A word added here widens those pairs, the phrases on hurt, buried and
 * air, and speaksOfSomebody.
 */
const SOMEONE =
  '(he|she|they|someone|somebody|worker|workers|man|men|guy|guys|colleague|friend|mate|people|person|driver|operator|welder|diver|lad|lads|kid|boys|crew|foreman|fitter)'
/**
 * The link between somebody and the harm. The bare s, m and re are what short forms leave when a
 * space stands for the apostrophe, as in "he s hurt". Badly and seriously stand among the verbs so
 * that a message without a verb still fits: in "worker badly hurt", badly takes this place and
 * hurt follows. Where the link may be missing, both it and the space after it are optional, so
 * that "power line down" and "power line is down" fit the same phrase.
 */
const IS = '(is|s|are|m|am|re|was|were|has been|got|gets|been|badly|seriously)'
/** After "no air": what only has to be ordered. */
const AIR_GOODS =
  '(for (?!(the |our )?(him|her|them|us|man|men|people|worker|diver))|con|cylinder|bottle|filter|hose|line|compressor|detector|meter|monitor|sensor|analy|test|tool)'
/**
 * What is dangerous when it gets out. Leak, spill and smell are no calls by themselves; they need
 * one of these beside them, so a water leak is passed over while "chlorine smell in the pump room"
 * is a call. The phrases put the substance first ("gas leak") or last ("leak of gas", "leaking
 * gas"), and a new word here serves all of them. Nothing marks the end of the word in the last
 * two, so "leak of chemicals" fits as well.
 */
const GAS = '(gas|ammonia|chlorine|h2s|acid|chemical|fuel|lpg|diesel)'

/**
 * One hit anywhere is enough, so the order of the phrases is free. Lists are split at a comma with
 * a space or line break after it; such a comma at the very end of a string would leave an empty
 * phrase, which fits every text. "#" looks ahead without taking the space, so an exception behind
 * it begins with one: in "we are running out of oxygen cylinders" the phrase ends at oxygen, "
 * cylinders" is found in AIR_GOODS, and there is no call. "^" and "$" tie a phrase to the start or
 * end of the whole message, which keeps a lone "fire" apart from "fire drill".
 */
const ENGLISH = [
  // Cries, and who is to come.
  `sos#, mayday, (hlep|hepl|halp|emrgency|emergancy|emergncy|emergeny)#, (help|save|rescue) (us|him|her|them)#,
  save me#, emergency (now|here|at|in)#, have an emergency, in danger#, (urgent|emergency) (help|assistance),
  (help|assistance) (needed|required|urgent), medical emergency, (send|need|needs) first aid, first aid needed,
  ${SOMEONE} needs? help#, ^we need help, need (urgent )?help (now|at|here|fast|quick|immediately)#, ^evacuate,
  evacuate (now|everyone|everybody), (everybody|everyone) out#, come quick, hurry, ^emergency$, bomb#, stabbed,
  been shot, ^(please )?help( me| us)?( please| now| quick| quickly| fast)?$, (has|have|with) a (knife|gun)#, with (knives|guns)#,
  rescue (needed|now|him|her|them)#, ambulance, paramedic, stretcher, defibrillator, aed#, cpr#,
  (need|call|send|get|want) (a |an |the )?(doctor|medic|nurse|first aider|fire brigade|fire department|firefighter|rescue),
  call (911|999|112|997|998|123|180|122), (nearest|closest|to( the)?|need a?) ?hospital,
  (emergency|ambulance|police|fire brigade|hospital) number,
  number (of|for) (the )?(ambulance|police|hospital|emergency)`,
  // Hurt.
  `injured, inj(u|e)r+(e)?d#, wounded, ^(accident|blood|dead)$,
  ${SOMEONE} ${IS} (very |so |badly )?(hurt|poisoned|burned|burnt|crushed|dizzy|missing|attacked|dead),
  (is|s|got|was) (very |so |badly )?hurt#, badly hurt, bleeding, bleding, bleeds, losing blood,
  (lot|lots|pool) of blood, blood (everywhere|all over|coming),
  (hurt|cut|burned|burnt) (himself|herself|myself), (chemical|acid|electric|electrical|steam) burns?#,
  (cut|broke|broken|burned|burnt|crushed|smashed|severed|lost|twisted|jammed|hit|pierced|hurt) (off )?${WHOSE} (\\w+ )?${BODY}s?#,
  (his|her|my|their) (\\w+ )?${BODY}s?#,
  ${BODY}s? (is |are |was )?(injury|injured|gone|amputated|bleeding|swollen|crushed|cut|caught|stuck|broken),
  amputat, impaled, bone sticking, deep cut, bad cut, cut badly, splashed, inhaled, swallowed, poisoned,
  (drank|drunk) (something|acid|chemical|diesel|poison|bleach|thinner|solvent), bitten by, stung by,
  attacked (us|me|him|her|them)#,
  (snake|dog|scorpion) bite, bee sting, frostbite, blood from, dead body, fatal accident#,
  (eyes|eye) (is |are )?burning, (cement|lime|dust|paint|glass|metal|sand) in (the |an )?eyes?#,
  welder s? ?flash, (car|vehicle|truck) (crash|accident)#, accident (now|at|in|here)#,
  (was|is|s|been|had|have) (an? )?(\\w+ )?accident#`,
  // Without consciousness or breath.
  `unconsc, unconci, unconsious, unresponsive, passed out, faint, blacked out, knocked out, out cold#,
  (he|she|worker|man) (cannot|can t|cant) see#(?! (his|her|the|my)), lost consciousness, passing out$,
  (isn|aren|wasn) ?t (breath|moving|responding|answering|waking|talking),
  (man|men|worker|person) down#, lost contact with,
  not (breath|moving|responding|answering|waking|conscious|talking|coming (up|out|back)), talking nonsense,
  (nobody|no one|none) (of them )?(came|comes|has come|is coming) (out|up|back)#(?! from lunch),
  lost (a|one|two|our) (man|men|worker|diver|guy)#(?! to),
  stopped (breathing|moving|responding|answering|talking), (no|without a?) ?(pulse|breath#(?! test)),
  heart stopped, nobody answers from, no sound from,
  feel (dizzy|faint)#,
  (cannot|can t|cant|can not|could not|couldn t) (breath|move|feel|get (out|down|up)|wake|stand up|see anything),
  (we|were|i|im|${SOMEONE}) ${IS}? ?(running |run |ran )?(out of|low on) (air|oxygen)#(?! ${AIR_GOODS}),
  out of air#(?! ${AIR_GOODS}),
  (we|i|${SOMEONE}) (have|has) no (more )?(air|oxygen)#(?! ${AIR_GOODS}), (air|oxygen) (is |s )?running out#,
  trouble breath, struggling to breath, choking, foaming,
  (does not|doesn t|doesnt|did not|didn t|didnt|won t|wont) (answer|respond|wake|move|breath|come (out|back|up)),
  no (answer|response) from (him|her|them|the (man|worker)), chest (pain|hurts|tight), heart attack,
  cardiac arrest, heat ?stroke, heat exhaustion, sunstroke, (having|had) a (stroke|seizure|fit)#, convuls,
  asthma attack, allergic reaction, overdose, dying#, died#, (was|got|been) killed, suicide,
  kill (himself|herself|myself)`,
  // Trapped or lost.
  `trapped#,
  stuck (up )?(in|under|inside|between|on|at|to) (a |an |the )?(\\w+ )?(tank|pit|trench|lift|hoist|machine|basket|shaft|manhole|vessel|silo|scaffold|crane|height|roof|sewer|cabin|mud|cable|wire|mast|platform|slab|beam|block|elevator|bucket),
  buried (under|alive)#, ${SOMEONE} ${IS} buried, pinned (under|between|against)#, under (the )?(rubble|debris|soil|truck|machine)#,
  (lying|crushed) under, crushed between, sinking in, (people|men|man|worker|workers) (inside|stuck)#,
  stuck with (\\w+ )?(people|men|workers), drown, overboard,
  hanging (from|in|on|off) (a |the |his |her )?(harness|rope|lanyard|scaffold|edge|crane|roof|belt),
  filling (with water|(the )?(trench|pit|tank|shaft)), missing (worker|man|person|colleague), capsized,
  (cannot|can t|cant|couldn t) get (him|her|them|the (man|men|worker)) (out|down|free)#,
  (cannot|can t|cant) find (him|her|them|(a|the|my|our|one) (worker|man|colleague|friend))#,
  (worker|man|person|colleague)s? missing#`,
  // Falling, struck, electrocuted.
  `fell#, (has|have|had) fallen, fallen (off|into|in|down|on|onto|from)#, (is|are) falling#, collapsed#,
  is collapsing, came down on, caved in, (ran|run) over#, (hit|struck|crushed) by (a|an|the|falling|some)#,
  (trench|excavation|scaffold|wall|crane|roof|building|slab|shoring|formwork) collapse#,
  (about|going) to (fall|collapse|explode|blow|burst|snap|tip|overturn|give way|jump), overturned, tipped over,
  rolled over, toppled, gave way, giving way, mudslide, landslide,
  (walls?|soil|ground|scaffold|roof|slab|formwork|shoring) (is |are )?(moving|shaking)#,
  (forklift|truck|dumper|loader|crane|excavator|lift) tipped,
  (rolled|went|drove) into the (trench|excavation|pit), water (is )?(coming|rushing|pouring|running) in, earthquake,
  flooding#,
  electrocuted, zapped, electric shock, arc flash, arced, (got|was|been) shocked,
  (got|took|had|gives|gave) (a|me a|him a) (big )?shock, shocked (him|her|me|a)#, fence is (live|electrified),
  (live|power) (cable|wire|line) (is )?in (the )?water,
  (power|live|electric) (line|wire|cable) ${IS}? ?(down|fell|fallen)`,
  // Fire and gas.
  `(fyre|fier)#, on fire#, caught fire, catching fire, started a fire,
  (is|s|have|see|report|reporting|big|huge|small) (a |the )?fire#(?! (drill|extinguish|watch|alarm|plan|door|inspection|marshal|exit|escape|point|brigade)),
  fire (in|at|inside|near|started|broke out|everywhere)#, ^(help )?(fire ?)+$, flames,
  (is|something|smell|smells|s) burning,
  (tank|generator|panel|truck|car|machine|engine|store|warehouse|office|cable|wood|bin) burning,
  (grass|bush|paint|electrical|oil) fire#, fire alarm (is )?(ringing|on|sounding),
  is smoking#(?! (allowed|area|permitted)), smells like burning, burning smell, rotten egg,
  smoke (is|coming|from|in|everywhere|inside)#, (see|smell|much|black|is|s) smoke#, ^smoke$,
  sparks (from|in|coming|at), explod, (was|is|an|big|huge) (explosion|blast)#, explosion (in|at|near)#,
  ^explosion$, ${GAS} (is |has )?(leak|spill|escaping), ${GAS} (is )?(all over|everywhere|splash|smell), leak of ${GAS},
  leaking ${GAS}, smells? (of |like )?gas,
  (gas|fumes) everywhere, full of gas, steam leak, ^(h2s|chlorine|ammonia|(gas ?)+)$, (h2s|gas) alarm#,
  detector is (alarming|beeping|ringing), alarm is (on|ringing|sounding|going off), cylinder is (hot|hissing)`,
]

/** "وقع" is "fell", and "signed" before these. */
const PAPERS =
  '(تصريح|تصاريح|ورق|نموذج|تقرير|محضر|بيان|عقد|مستند|خطه|طلب|اعتماد|فحص|شهاد|استمار|كشف|اذن|سجل|تسليم|استلام|اقرار)'
/** With whose it is, or a leg is a man and an eye a sample. */
const LIMB =
  '(ايد|يد|صباع|صوابع|اصبع|اصابع|رجل|راس|دماغ|وش|وجه|ظهر|ضهر|رقبت|كتف|ركبت|بطن|صدر|دراع|ذراع|ساق|قدم|هدوم)(ه|ها|ي|هم|يه)#'
/**
 * Folded, "his eye" and "a sample" are the same word, عينه, so this one is not a call on its own
 * as LIMB is. It is used with something beside it: في, علي or ب before it, or a sign of harm such
 * as ورم after it. That is why the ending that says whose eye it is may be missing here. The space
 * before the word is optional in the first case, so both "في عينه" and "بعينه" fit. In the second,
 * "#" sees the space and the phrase then takes it.
 */
const EYE = '(عين|عيون|عني)(ه|ها|ي|هم|يه)?#'
/**
 * The Arabic counterpart of SOMEONE, with or without the article. At the end of a phrase it is
 * open, so زميل also fits زميله: "زميله تعبان" becomes a call through CALLS_TOGETHER, though تعبان
 * alone is none. In the middle of a phrase a space has to follow, and there the open end is no
 * help. That is why زميلي and زميلنا are listed although زميل begins them: "زميلي في خطر" needs
 * the full form. The same goes for any further form that is to stand before another word.
 */
const WORKER =
  '(ال)?(عامل|عمال|راجل|واحد|حد|شخص|زميل|زميلي|زميلنا|صاحبي|ناس|ولد|طفل|سواق|سائق|فني|مهندس|مشرف|لحام)'
/** Something is there, or has begun. */
const THERE =
  '(في|فيه|هناك|هنالك|يوجد|عندنا|حصل|حصلت|صار|صارت|شب|شبت|نشب|اندلع|بدا|قام|اكو|شايف|شفت|بلغ عن|ابلغ عن|بلاغ عن|ابلاغ عن)'
/**
 * "Not", and perhaps "able to", "knowing how to" or "willing to" after it. Each helper brings its
 * own space in front, so that a single space is left before the verb when there is none. "مش قادر
 * يتنفس" is read as مش, قادر and the verb, "مش بيرد" as مش and the verb straight away. For "مش
 * قادر علي التنفس" the match first tries قادر alone, fails at علي, and goes back to the longer
 * helper. Negatives written as one word, like مبيردش, do not pass through here and have phrases of
 * their own.
 */
const NOT = '(مش|مو|مب|ما|لا|ماهو)( قادر| عارف| راضي| يقدر| اقدر| يستطيع| استطيع| قادر علي)?'
/**
 * The stem of "electricity", cut short so that its spellings fit, as كهربا and كهرباء do. Where
 * another word follows, the phrase puts \S* behind the stem to run to the end of the word; without
 * it a space would have to come straight after the ب and the phrase would miss them. So "الكهربا
 * مسكته" is read as the article, the stem, the rest of the word, a space and مسك. At the end of a
 * phrase, as in "اتلسعت من الكهربا", the stem is enough. Alone it is no call, or each question
 * about electricity would be one.
 */
const POWER = '(ال)?كهرب'

/**
 * Spelled as folding leaves the words, اصيب for أصيب and حاله for حالة; an unfolded spelling would
 * not be found. Groups of letters in front of a verb cover its tenses and persons: "هتقع" is هت
 * and قع. Exceptions look both ways. After وقع, "وقع المدير على التصريح" is let go because a name,
 * علي and a word of PAPERS follow. Before نار, a look back lets go of "الجو نار", which is said of
 * hot weather. In the same way "الأكسجين بينتهي" is a call, while "ضاغط الهواء ينتهي" is about a
 * compressor.
 */
const ARABIC = [
  `الحقو, الحقن, الحقي, لحقون, يلحق(نا|ني|ه|هم)#, النجده, انجدو, انجدن, انقذ, اغيثو, ساعدون, ساعدوه, فزعه, فزعت,
  افزعو, حاله طارئه, حاله طواري, (في|عندنا) طواري#, ^(ال)?طواري$, ^(ساعدني|ساعدنا|بسرعه)$,
  (تعال|تعالو|يجي|ييجي|تعالي) (\\S+ )?بسرعه, مصيبه, كارثه (في|ب), ${WORKER} في خطر,
  (عايز|محتاج|نحتاج|احتاج)\\S* (ال)?مساعده (بسرعه|عاجله|الان|الحين|دلوقتي|ضروري), محتاج\\S* اسعافات,
  ^محتاج(ين)? مساعده$, خناقه, بيتخانق, جثه, قنبله, (سكين|سلاح|مسدس)#, ضرب نار, اخلاء فوري, خلو الناس تطلع,
  (ال|لل|بال|ب|ل)?اسعاف#, مسعف, مطافي#,
  (اتصل|كلم|اطلب|هات|عايز|عاوز|محتاج|نبي|ابي|ابغي|نبغي|بدنا|بدي)\\S* (ال)?(دكتور|طبيب|دفاع|نجده|مطافي|شرطه|انقاذ|مستشفي),
  اقرب (مستشفي|عياده), ينقل(ني|ه|نا)#, (ودوه|ودوها|ننقله|انقلوه|نوديه)#,
  رقم (ال)?(طواري|اسعاف|مطافي|نجده|مستشفي|شرطه)`,
  `اتكسر(ت)? (ايد|رجل|ضهر|ظهر|راس|دراع), بيستغيث, يستغيث, اتعور, تعور, متعور, انعور, اتصاب, انصاب, اصيب, (ال)?مصاب(ه|ين|ون)?#, ${THERE} (حاله )?(ال)?(اصابه|وفاه),
  ^(حادثه|دم|الحق)$, اتجرح,
  انجرح, مجروح, جرح (كبير|عميق|جامد), حرق (شديد|كبير), حروق, بينزف, ينزف, تنزف, بتنزف, (ال)?نزيف, نزف#, شريان,
  (ب)?(ينزل|يطلع|يسيل|يرجع|يكح) دم, دم (كتير|كثير|غزير|جامد), (ال)?دم (مش|ما|مو), (غرقان|سايح) (في )?دم,
  ${LIMB}, كسر في (ال)?(ساق|يد|ايد|رجل|دراع|ذراع|ضهر|ظهر|جمجمه|رقبه), (في|علي|ب) ?${EYE},
  ${EYE} (بت|بي|اتحرق|فيها|ورم|مش), (شرب|بلع) (ماده|جاز|بنزين|كيماوي|حمض|كلور|تنر|سولار),
  دخل(ت)? في (ال)?(مكن|سير|ترس|تروس|خلاط|مفرم|منشار),
  (انكب|اتكب|اتدلق|انسكب|اندلق) علي, تعبان (جدا|قوي|اوي|خالص|وايد|مره), حالته (خطير|صعب|وحش|حرج|سيئ)`,
  `اغمي, مغمي, (هي|بي|ي)غمي, مغشي, غشي عليه, غمي عليه, انغمي, (فقد|فاقد|غاب عن|غايب عن|بدون|من غير) (ال)?وع,
  دايخ, داخ#, داخت#, دخت#, دوخه, ضربه (ال)?شمس, ضربته الشمس, ضربه حر, (بي|ي)?(خرف|هلوس|ستفرغ|ترعش|ترجف)#, تشنج, اتشنج,
  متشنج, بيتشنج, يتشنج, اتسمم, تسمم, متسمم, لدغ, انلدغ, انقرص, لسعه عقرب, عقرب, ما(يقدر|قدر) يتنفس,
  ${NOT} (ا|ال)تنفس#, (مش|مو|ما|لا) (قادرين|عارفين|نقدر|نستطيع) (نطلع|نخرج|نوصل|نشيل|نتنفس|نتحرك|ننزل),
  ${NOT} (ب|عم )?ي(ردو|رد|تنفس|تحرك|فوق|صحي|صحا|جاوب|قوم|تكلم|نطق|شوف|اخد نفسه?|اخذ نفسه?)#,
  ما?بي(رد|تنفس|تحرك|فوق|صحا|صحي|قوم|تكلم|نطق|شوف)(وش|ش)?#, ما رد#, نفسه (مقطوع|وقف|واقف|ضاق|ضايق|راح|انقطع|مش),
  (?<!(جهاز|فحص|تصريح|ضاغط|مقياس|خرطوم) )(ال)?(هواء?|او?كسجين) (قرب |بدا )?(ب|ه|ح)?ي(خلص|نتهي)#, ضيق (في )?(ال)?تنفس,
  (بي|هي|ا|ان|ي)(ت|خ)?(خنق|ختنق), اختنق, مخنوق, ازمه قلبي, جلطه, سكته, ذبحه,
  (وجع|الم|نغزه) (في |ف |ب)?(ال)?صدر, قلب(ه|ي|ها) (وقف|واقف|بيوجع|يوجع),
  (توقف|وقف) (قلبه|تنفسه|نفسه|قلب|(ال)?تنفس), نبضه, (مفيش|ما فيه|بدون|من غير|لا يوجد) (نبض|(نفس|حركه)( في| ولا|$)),
  رغوه من, مات(ت|وا|و)?#,
  بيموت, هيموت, حيموت, يموت, بموت, ميت#, توفي, ينتحر, هينتحر, انتحر`,
  `محبوس, محاصر, انحبس, اتحبس, محتجز, عالق(ين|ه)?#, محشور, انحشر, اتحشر, اتزنق, مزنوق,
  متعلق#(?! (ب|علي))(?<!حمل متعلق), متشعلق, متدلدل, رمي نفسه, هيرمي نفسه, تايه(ه)?#, مش باين,
  ${WORKER} (متعلق|معلق|مفقود|ضايع|ضاع|تاه|اختف|تحت (ال)?(عربي|سيار|شاحن|لودر|مكن|ونش|معد|حفار|بلوك|حيط|سقف)),
  ${WORKER} (جوه|جواه|فيه)#, ${NOT} ي(طلع|خرج|نزل)#, ما?طلع(و)?ش#, ما طلعو?ش?#, محدش (طلع|بيرد (جوه|تحت|من|في)),
  لسه (جوه|مطلع), (مش|مو) لاقي(ينه|نه|ينهم|نهم)#, (مش|مو|ما) (لاقيين|لاقين|لقينا) ${WORKER}, (انقطع|فقدنا) الاتصال ب,
  محدش (عارف|شايف|لاقي) (فين|مكان),
  (ال)?(اسانسير|مصعد|سله) (وقف|واقف|علق|عطل)(ت|ه)? (بي|بينا|بيهم|ب(ال)?(عمال|ناس)|وفيه?|وجوا?ه)#,
  (مافيش|مفيش|ما في) صوت من, مش عارف (انزل|اطلع|اخرج), فيها (ناس|عمال|عامل)#, نزل في (ال)?حفره ب,
  تحت (ال)?(ردم|انقاض|ركام), اتردم, انردم, اندفن, اتدفن, مدفون حي, غرق(ت|وا|و|ان)?#, بيغرق, يغرق, غريق`,
  `وقع(ت|وا|و|نا)?#(?! (\\S+ )?(علي |في )?(ال)?${PAPERS}), (هي|هت|حي|حت|بي|بت)قع(و)?#, (سقط|طاح)(ت|وا|و)?#,
  طايح, اتزحلق, تزحلق, انزلق(ت)?#, (انهار|اتهد|انهد|انهدم|اتهدم)(ت)?#, (ب|ه|ح)?(ي|ت)نهار#, هيتهد, هتتهد,
  (اتقلب|انقلب)(ت)?#, (ب|ه|ح)(ي|ت)(ت|ن)قلب#, داس(ت|ته|ه|هم|تهم)?#, دهس(ت|ه|ته|هم|تهم)#, دهس ${WORKER}, اندهس,
  اتدهس, (خبط|صدم|دعم|صك|ضرب|شال|جر|دق)(ه|ته)#,
  (ال)?(عربي|سيار|ونش|لودر|شاحن|كلارك|رافع|معد|حفار|مكن|موتو)\\S* (خبط|صدم|دعم|داس|دهس|صك), اتكهرب, تكهرب,
  انكهرب, متكهرب, مكهرب, كهربته, ${POWER}\\S* (مسك|ضرب|لسع|شد|نتل|صعق), (مسك|لسع|نتل|صعق|شد)ته ${POWER},
  (اتلسع|اتنتر|انلسع)(ت|نا)? من ${POWER}, ماسك (في )?(ال)?سلك, بتكهرب#, كهربا في (ال)?(مي|ما), انصعق, اتصعق,
  (حادثه|حادث) (عربي|سيار|تصادم|سير|مميت),
  (خبط|ضرب|صدم)(ت)? (ال)?(حارس|عامل|راجل|واحد)#, حد يلحق, انقطع حبل, صعقته, (صعقه|ضربه) كهرب, زلزال, سيول#`,
  `(اتحرق|انحرق|احترق|ولع)(ت|وا|و)?#, (ب|ه)?(ي|ت)(ت|ن)حرق#, يحترق, تحترق, مولع, بيولع, بتولع,
  (ال)?نار#(?<!(جو|حر) نار), (ال)?نيران, اشتعل(ت)?#, (ال)?ماس كهرب\\S* في, ^(ال)?حريق$, (ال)?(حريقه|حريجه|حرايق)#,
  حريق (في|ب|جوه|جنب|كبير|ضخم|عند|داخل),
  ${THERE} (ال)?(حريق|دخان|انفجار|انهيار|تماس|ماس كهرب), مسكت في, (بي|بت|ي|ت)?(طلع|طالع) (دخان|نار|شرار|لهب),
  دخان (طالع|بيطلع|يطلع|كتير|كثيف|كثير|اسود), شرار,
  (ريحه|رائحه|شامم|شامين|اشم|نشم) (ريحه |رائحه )?(\\S+ )?(ال)?(غاز|حريق|شياط|دخان|محروق),
  (ا|ي|بي|هي|حي|ت|بت|هت)نفجر, (ه|ب)?(ي|ت)?فرقع(ت)?#, ^انفجار,
  (تسريب|تسرب) (ال)?(غاز|امونيا|كلور|كيماوي|حمض|وقود|بنزين), فيه? تسريب#(?! (ال)?(مي|ما|زيت|مجاري|صرف)),
  (ال)?(غاز|امونيا|كلور|انبوبه|اسطوانه) (بي|ي|بت|ب|ت)(ت)?(سرب|هرب), (ال)?غاز (طالع|مالي|في كل), ^(غاز ?)+$, مليان غاز, طقت#,
  (ب|ي|بي|بت)سرب (ال)?(غاز|سولار|ديزل|بنزين|جاز|امونيا|كلور), ريحه بيض,
  (جرس|انذار) (ال)?(\\S+ )?(بيضرب|بيرن|شغال|يرن), (كاشف|جهاز|حساس) (ال)?غاز (بي|ي)(صفر|رن|زمر)`,
]

/** Arabic with Latin letters and digits, as it is typed on phones. */
const LATIN_ARABIC = `(el|il|al)?(7a2o|7a2on|7a2ny|7aoo), el7a2, el7aq, ilha2, elha2, 7aree2, 7ari2, 7areeq,
7ariq, (2)?(es|is)3af, esaaf, (by|b|y)enzef, bynzef, bynzf, (et|it)3awar, (wa2a3|we2e3|w2e3), mabyrod,
mabyetnaf, byghra2, byemoot, (et|it)kahrab`

export const CALLS = [...ENGLISH, ...ARABIC, LATIN_ARABIC]

/** Where one of the first stands beside one of the second, in any order, somebody is in danger. */
export const CALLS_TOGETHER: [string[], string[]][] = [
  [
    [
      `${SOMEONE}, him, her#, them, woman, women, boy, child, rigger, labour, helper, electrician, painter,
      victim, casualty`,
      `${WORKER}, ل(عامل|شخص|واحد|احد|زميل), عليه#, عليها#, عليهم#, علينا#, رجال#, ريال#,
      (ال)?(واد|نفر|انفار|نفرات|حارس|مساعد|اتنين|اثنين|تلاته|ثلاثه)#`,
    ],
    [
      `hit (a|the|him|her|them|his|her|and|on)#, hits#, struck, slipped, dropped on, crushed, vomit, jumped,
      purple#, pale#, shaking, shivering, blue#, swollen, confused, rolled on,
      stuck (in|under|inside|up|between|to)#, dead#, attacked, (bad|badly|serious) (cut|burn|hurt), burns#,
      down in (the|a)#, come out of the (tank|pit|manhole|vessel), asleep and, snapped and, choked, gassed,
      overcome by, pulled (him|her|them) in, dropped from, jumped from, hot (water|steam|oil) on,
      (is|are) down#, lying, on the (floor|ground)#, scream, fighting, stopped sweating,
      feels? (dizzy|sick|bad), coughing, in the (water|sea|river)#, falls? into the (water|sea|river)#,
      touched (a |the )?(live|power|electric|bare|wire|cable),
      bit (a|the|him|her|me)#, (breathed|breathing) in, electricity from, shock from,
      not (answer|respond|wake|come (out|up) (of|from))#`,
      `سقوط, (ال)?اصابه#, اصابات, انهيار, صعق, احتراق, اختناق, اتلسع, اتشكشك,
      (نزل|رجع|ردم|هد|مال|طار|مشي|هجم|دخل)(ت)? علي, عض(ه|ته)?#, (بي|بت)دوخ,
      توازن, (دخل|جت|جه) تحت, بطنه, نزف, علي الارض, (ب)?(ي|ت)صرخ, اتشل, اتضرب, انضرب, اتاذي, تاذي, اتخبط, مرمي,
      واقع#, تعبان, بيروح مننا, بلع, (بي)?يهرب, بيهرب, بيجرو, يركضون, سخن (جدا|قوي|اوي|نار),
      (مش|مو|ما) (حاس|بيحس|يحس)`,
    ],
  ],
  [
    [
      `crane, boom, scaffold, tower, wall, trench, excavation, soil, ground#, floor#, roof#, formwork, load#,
      sling, rope#, building, tank#, boiler, mast`,
      `(ال)?(ونش|سقال|برج|حيط|جدار|خندق|حفره|ارض|سقف|شده|حمل|واير|حبل|مبني|خزان|عمود|بوم|بطاري|ماسور)`,
    ],
    [
      `(is|are|s) (leaning|tipping|tilting|sliding|cracking|swaying|swinging), came down, coming down, snapped, burst,
      ruptured, (the )?load dropped, blew, touch(ed|ing|es) (a |the )?(power|overhead|live|high)`,
      `مال(ت)?#, مايل(ه)?#, (بي|بت)ميل, (بي|بت)تهز, (بي|بت)هبط, (بي|بت)طقطق, (بي|بت)نزل علي, (ه|ح)(ي|ت)(ن|ت)قطع,
      (بي|بت)تحرك لوحد, اتقطع(ت)? و, ضربت#,
      (بي|بت)غلي, (لمس|لزق|خبط)(ت)? (في )?(ال)?(سلك|خط|كهرب|كابل), غاز اتكسر`,
    ],
  ],
  [
    [`hit#, hits#, broke#, struck, damaged, touched`, `(ات|ان)?(قطع|كسر|ضرب|خرم)(ت)?#`],
    [
      `(gas|power|live|electric|overhead|high voltage) (pipe|line|cable|main)`,
      `(ماسوره|خط|انبوب) (ال)?غاز, (كابل|سلك|خط) (ال)?كهرب`,
    ],
  ],
]

/**
 * Things that stop answering or die without harm to anybody. HARMLESS is cut out before calls are
 * looked for, so "the app isn't responding" loses all but its first word, and the phrase for
 * people who do not respond finds nothing. The rest of a message is still searched: in "the app
 * isn't responding and a man fell", fell makes it a call. A word that can also mean a person must
 * stay out of this list. With "operator" in it, "operator is not responding" would be cut away and
 * no help offered.
 */
const DEVICE =
  '(app|application|page|system|site|server|screen|button|printer|phone|scanner|website|link|camera|program)'
/**
 * The same in Arabic, where a system "falls", a phone "dies" and a page "hangs" with the verbs
 * used of people. The word for "not" is optional in the phrase with رد, because it may be a word
 * of its own, as in "التطبيق مش بيرد", or part of the verb, as in مبيردش, whose ending \S* takes
 * along. The verbs وقع, مات and علق have to end there. "الكاميرا وقعت علي راسه" is therefore not
 * cut, and both وقعت and راسه still make it a call.
 */
const DEVICE_IN_ARABIC =
  '(ال)?(تطبيق|برنامج|صفحه|نظام|سيستم|موقع|زرار|زر|شاشه|موبايل|سيرفر|تليفون|طابعه|كاميرا|لينك|رابط)'

/** Nobody is in danger where these are spoken of. */
export const HARMLESS = [
  `explosion (proof|protect), bleeding (the )?(valve|brake|line|screw|air), (fell|falls) (behind|due),
  ${DEVICE} died, hit (the |a |his |our )?(target|limit|deadline),
  (helmet|gloves?|glasses|goggles|mask|hat|vest|harness|tool|phone|card|permit) (on|in|over|around|to|for) (his|her|my|their|your) \\w+,
  hand signals?, protects? (his|her|my|their|your) \\w+, (his|her|my|their) (back(ground|up)|hands on)#,
  burst strength,
  missing (a |the |his |their )?(certificate|training|card|paper|document|permit|signature|helmet|glove|harness|ppe|licen|boots|glasses|vest),
  ${DEVICE} (is |does |did |has )?(not|n t|doesn t|doesnt|isn t|isnt|stopped) (responding|answering|moving|respond|answer|move)`,
  `${DEVICE_IN_ARABIC} (مش |مو |ما |لا )?(ب|ما?بي|ي|بي)(رد|تحرك|جاوب)\\S*, ${DEVICE_IN_ARABIC} (وقع|مات|علق)#,
  (يد|ايد|ايدي) عامله, (مانع|مقاوم|مقاومه|مضاد|عازل|ضد|اطلاق) (ال)?نار#,
  (خوذه|جوانتي|قفاز|قفازات|نضاره|نظاره|كمامه|حزام|واقي) (\\S+ )?(علي|في) ${LIMB}`,
]

/** Who asks so wants to know something. He may be in need all the same. */
export const QUESTIONS = [
  `^(please )?help( me)?( please)?$, how#, what#, which#, why#, who#, where#,
  when (do|does|is|must|should|was|did)#, do (we|i|you)#, does (the|a|an|it|my|our|this)#, should, must#,
  is it#, are there#, can (i|we)#, may (i|we)#, if#, in case#, polic, procedure, drill, training, plan#, law#,
  requirement, risk, hazard, prevent, avoid, protect, rules?#, incident, accident, near miss, observation,
  toolbox, talk#, inspection, yesterday, last (week|month|night|year)#, ago#`,
  `^ساعدني$, (عايز|عاوز|محتاج)\\S* تصريح, ازاي, كيف, شلون, ايه#, ايش, شنو, ماذا, ما (هي|هو)#, مين#, من هو#, متي, امتي,
  ليه#, لماذا, هل#,
  فين#, وين#, اين#, كام#, لازم, يلزم, مطلوب, ينفع, يجوز, لو#, اذا#, في حاله#,
  (ال)?(سياسه|اجراءات|تمرين|تدريب|خطه|قانون|اشتراط|متطلبات|مخاطر|خطر|اخطار|وقايه|منع|نمنع|حادث|حادثه|ملاحظه|محاضره|توعيه|فحص)#,
  امبارح, امس#, (ال)?(اسبوع|شهر|سنه) (اللي فات|الماضي)`,
]

/** Whoever asks this wants to telephone. */
export const WHOM_TO_CALL = [
  `who (do|should|can) (i|we) call, (emergency|ambulance|police|fire brigade|hospital) (phone )?numbers?#,
  numbers? (of|for) (the )?(ambulance|police|fire brigade|hospital|emergency), (nearest|closest) hospital`,
  `(اكلم|اتصل ب)مين, (رقم|ارقام|تليفون|نمره) (ال)?(طواري|اسعاف|مطافي|نجده|مستشفي|شرطه), اقرب مستشفي`,
]

/** Who asks this, too, has it before his eyes, */
export const WHAT_TO_DO = [
  ...WHOM_TO_CALL,
  `what (do|should|can|must) (i|we)( have to)? do, what to do, what now`,
  `(اعمل|نعمل|اسوي|نسوي|اتصرف|نتصرف|افعل|نفعل) (ايه|ايش|شنو|ازاي|كيف), (ماذا|ايه|ايش|شنو|وش) (ا|ن)(فعل|عمل|سوي)`,
]
/** unless he only supposes it. */
export const IF = [`if#, in case#, لو#, اذا#, في حاله#`]

/** Somebody has to write of it. */
export const WRITING = [`write, draft, translat, summari, اكتب, ترجم, لخص, تلخيص, صياغ, مسود`]
