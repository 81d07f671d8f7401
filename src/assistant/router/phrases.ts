import { foldText } from '@/core/words'
import { listed } from '../matching/listed'
import { hasPhrase, hasWords, hasWordStart } from '../matching/words'

/** How much is allowed, and how much is needed. */
const MEASURES = `مسافه, مده, مدته, نسبه, دقيقه, زاويه, عمق, متر, ارتفاع كام, كام ارتفاع, كم ارتفاع, اي ارتفاع, اقصي, اقل, الحد,
  ابعد, يبعد, قد ايه, depth, how deep, how high, how many minutes, what height, how far, how close, level, what speed, wind speed, rail height, height of, ارتفاع الدرابزين, ارتفاع الحاجز, سرعه, how much, how long, distance, angle, min, minimum, lowest, max, maximum, limit`

/** What endangers somebody, and what protects them. */
const DANGERS = `مخاطر, خطر, اخطار, ضوابط, وسائل التحكم, التحكم, متطلبات, اشتراطات, قانون, قوانين, معايير, احتياطات,
  معدات الوقايه, مهمات الوقايه, المطلوب, hazard, risk, control, requirement, regulation, standard, precaution, ppe, protective, the law`

/** By which words a question is known for what it wants. A phrase also counts within a longer word, such as "expir". */
export const PHRASES = {
  capabilities: listed(
    `تقدر تعمل, تعمل ايه, بتعمل ايه, ماذا تستطيع, ما الذي تستطيع, قدراتك, ساعدني,
    what can you, what do you do, help me, capabilit`,
  ),
  attention: listed(
    `انتباه, عاجل, متاخر, متاخره, منتهي, منتهيه, ينتهي, تنتهي, هتنتهي, هيخلص, هتخلص, خلصان, مستحق, تنبيه, تنبيهات, مشاكل, مشكله,
    attention, urgent, overdue, expir, problems, alerts`,
  ),
  kpis: listed(
    `ملخص, احصائ, مؤشر, مؤشرات, الوضع, وضع السلامه, اداء,
    summary, stats, statistic, kpi, overview, status of`,
  ),
  /** How many there are of something. */
  count: listed(
    'كام, كم, عدد, how many, any open, any new, any accidents, any incidents, any permits, any injuries',
  ),
  /** What goes on at this moment. */
  current: listed('مفتوح, شغال, شغاله, شغالين, ساريه, الجاريه, waiting for, running, in force'),
  /** What may be done, when, by whom, and how much of it: not the company's records answer that. */
  rule: listed(
    `${MEASURES}, متي, امتي, مين, من يوقع, من يعتمد, ينفع, يجوز, ليه, لماذا, اعمل ايه, ماذا افعل, ساعه,
    قانون, قوانين, اشتراط, متطلبات, معايير, مره, how often, how many times,
    when do, when is, when must, who has to, who must, who signs, who may, can i, can we, may i, must i, should i, why,
    the law, regulation, requirement, standard`,
  ),
  create: listed(
    `اطلع, اطلب, استخرج, سجل, اضف, اضيف, اضافه, انشئ, انشاء, جديد, جديده, بلغ, ابلغ, ابلاغ, جهز,
    new, create, add, register, report a, report an, log a, prepare`,
  ),
  navigate: listed(
    `افتح, روح, اذهب, انتقل, وديني, خدني, اعرض صفحه,
    open, go to, take me, show page, navigate`,
  ),
  search: listed(
    `ابحث, دور, فين, اين, لاقي,
    search, find, where is, look up, look for`,
  ),
  analysis: listed(
    `حلل, اكتب, لخص, تلخيص, ترجم, اشرح ليه, توقع, اقترح, قارن,
    analyse, analyze, write, summari, translate, predict, suggest, compare, draft, explain why`,
  ),
  /** What is waiting for whoever asks. */
  myWork: listed(
    `ينتظرني, بانتظاري, مطلوب مني, المطلوب مني, عندي ايه, مهامي, خطوتي, خطواتي, اعتماداتي, شغلي,
    waiting for me, waits for me, awaits me, my tasks, my work, my steps, my approvals`,
  ),
  howTo: listed(
    `كيف, ازاي, طريقه, خطوات, فين,
    how do, how to, how is, how can, where`,
  ),
  measure: listed(MEASURES),
  dangers: listed(DANGERS),
  knowledge: listed(`${DANGERS}, ${MEASURES}`),
  /** Somebody has to write, compare or foresee. */
  generative: listed(
    `اكتب, صغ, صياغه, حلل, لخص, تلخيص, قارن, مقارنه, اقترح, توقع, فسر, اشرح لماذا, اعد, جهز, مسوده,
    write, draft, analyse, analyze, summari, compare, suggest, predict, interpret, explain why, prepare`,
  ),
}

/** These stand inside words that mean something else: "add" in "address", "new" in "renew", "صغ" in "أصغر". */
const ONLY_AS_WORDS = listed(
  `كام, كم, دور, فين, اين, روح, بلغ, جديد, جديده, انشاء, متي, مين, متر, مره, سرعه, ساعه, اقل, الحد, اعد, جهز, صغ,
  اطلع, اطلب, استخرج, مده, مدته, level, min, max, add, new, prepare, report a, report an`,
)

export function wants(question: string, kind: keyof typeof PHRASES) {
  const phrases = PHRASES[kind]
  const anywhere = phrases.filter((phrase) => !ONLY_AS_WORDS.includes(phrase))
  const asWords = phrases.filter((phrase) => ONLY_AS_WORDS.includes(phrase))
  return hasPhrase(question, anywhere) || hasWords(question, asWords)
}

/** Whether somebody asks what has to be seen to. An "accident due to a wet floor" does not. */
export const asksWhatIsDue = (question: string) =>
  wants(question, 'attention') || / due(?! to )/.test(` ${foldText(question)} `)

/** Whether somebody asks what waits for them. "What do I have to do if a man falls?" does not. */
export const asksForOwnWork = (question: string) =>
  wants(question, 'myWork') ||
  /what do i have(?! to )|what do i have to (sign|approve|review|decide|finish|do( (on|my|permits?|left|next|first|now|today|tomorrow|this|week|at|work))*$)/.test(
    foldText(question),
  )

// Whole words: "سلام" is a goodbye, and stands inside "السلامة"; "hi" stands inside "vehicle".

const GREETINGS = listed(
  `مرحبا, اهلا, السلام عليكم, هاي, صباح الخير, مساء الخير,
  hello, hi, hey, good morning`,
)
export const isGreeting = (text: string) => hasWords(text, GREETINGS)

const HOW_ARE_YOU = listed("ازيك, عامل ايه, اخبارك, كيف حالك, كيفك, how are you, how's it going")
export const isHowAreYou = (text: string) => hasWords(text, HOW_ARE_YOU)

const THANKS = listed('شكرا, متشكر, تسلم, تسلمي, مشكور, جزاك الله, thank, thx')
export const isThanks = (text: string) => hasWordStart(text, THANKS)

const GOODBYES = listed('مع السلامه, باي, سلام, تصبح على خير, الى اللقاء, bye, goodbye, see you')
export const isGoodbye = (text: string) => hasWords(text, GOODBYES)

/** What anybody cries in danger. Whoever cries something else has the red button before them: it needs no phrase here. */
const CRIES = listed(
  `الحقو, حد يلحق, انقذو, ساعدونا, فزعه, في حريق, شب حريق, حريقه, نار, ولعت, ريحه غاز, تسريب غاز, انفجر, انفجار, بينزف, ينزف,
  اتعور, اصيب, مغمي عليه, فاقد الوعي, مبيردش, مبيتنفسش, مش بيتنفس, ما يتنفس, بيموت, بنموت, اتكهرب, محبوس, انحشر, اتزنق, غرق,
  طاح, سقط, وقع من, وقع في, وقعت علي, داس علي, انهار, اتقلب, انقلب,
  help us, save us, on fire, fire inside, smell gas, gas leak, exploded, explosion in, man down, bleeding, unconscious, fainted,
  not breathing, can t breathe, not answering, not moving, dying, need a doctor, electrocuted, trapped, crushed, stuck in,
  drowning, fell from, fell down, fell in, fell on, collapsed`,
)
/** Only as words of their own: "fire inspections" are no cry. */
const CRIES_AS_WORDS = listed('fire in, fire at')
/** Whoever uses these wants to know something, or to have it written. */
const ASKING = listed(
  `لو, اذا, ازاي, كيف, ليه, مين, متي, امتي, فين, كام, هل, اكتب, سجل, ترجم, تصريح, فحص, تمرين,
  how, if, when, where, which, who, why, write, record, translate, incident, near miss, permit, inspection, drill`,
)
const AMBULANCE = listed('اسعاف, الاسعاف, للاسعاف, بالاسعاف, ambulance')

export const callsForHelp = (text: string) =>
  hasWords(text, AMBULANCE) ||
  ((hasWordStart(text, CRIES) || hasWords(text, CRIES_AS_WORDS)) && !hasWords(text, ASKING))
